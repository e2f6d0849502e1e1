/*
 * Switches from the loading part to the update panels, whose update buttons open the store page.
 * SetUp hides both panels, and Initialize then shows those asked for.
 */
#include "app/ui/SplashScreen.h"

#include "core/config/APIUrl.h"
#include "engine/services/Links.h"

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
    // Checked apart from the soft case, so both panels can be up. This one gets no listener that
    // closes it.
    if (isForcedUpdate) {
        _forceUpdateGo->setActive(true);
        _forceUpdateButton->SetClickListener([this] { GoToStore(); });
    }
}

void SplashScreen::GoToStore() {
    const std::string page = APIUrl::STORE_URL();
    if (!page.empty()) engine::openUrl(page);
}

}  // namespace Runtime
