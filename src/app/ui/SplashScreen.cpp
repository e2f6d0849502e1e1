#include "app/ui/SplashScreen.h"

#include "engine/base/The.h"
#include "engine/services/Links.h"
#include "engine/services/Settings.h"

namespace Runtime {

COMPONENT(SplashScreen);

void SplashScreen::SetUp() {
    object().setActive(true);
    _softUpdateGo->setActive(false);
    _forceUpdateGo->setActive(false);
}

void SplashScreen::Initialize(bool isSoftUpdate, bool isForcedUpdate) {
    _loadingPart->setActive(false);
    if (isSoftUpdate) {
        _softUpdateGo->setActive(true);
        _softCancelButton->SetClickListener([this] { _softUpdateGo->setActive(false); });
        _softUpdateButton->SetClickListener([this] { GoToStore(); });
    }
    if (isForcedUpdate) {
        _forceUpdateGo->setActive(true);
        _forceUpdateButton->SetClickListener([this] { GoToStore(); });
    }
}

void SplashScreen::GoToStore() {
    const std::string page = engine::the<engine::Settings>().text("store.page");
    if (!page.empty()) engine::openUrl(page);
}

}  // namespace Runtime
