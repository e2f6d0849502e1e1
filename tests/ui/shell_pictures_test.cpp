#include "app/ui/BlockScreen.h"
#include "app/ui/RequestRetryScreen.h"
#include "app/ui/SplashScreen.h"
#include "app/ui/UIProcessing.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/ShopMessages.h"
#include "support/WindowTest.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/ToastManager.h"
#include "ui/home/TransitionActivities.h"

namespace Runtime {
namespace {

using engine::make;

struct ShellPictures : WindowTest {
    void showActivity(const char* id, engine::Ref<engine::Shared> data = nullptr) {
        finish(WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage{id, true, data}));
        run(1);
    }
};

TEST_F(ShellPictures, Activities) {
    Get<SplashScreen>().SetUp();
    savePictures("splash");
    Get<SplashScreen>().Initialize(true, false);
    savePictures("soft-update");
    tap("splash/_softCancelButton");
    showActivity(ActivityIds::LOADING);
    savePictures("loading");
    showActivity(ActivityIds::NEXT_STAGE, make<NextStageActivity::Data>(1, 2, false));
    savePictures("next-stage");
}

}  // namespace
}  // namespace Runtime
