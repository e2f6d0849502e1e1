/*
 * Brings up the splash, activities, overlays, dialogs and toasts in turn and saves pictures of
 * them. The tests hold no expectations of their own; the pictures are their result. Screens are
 * reached by direct calls or by published messages, and time is run where something has to appear
 * or go before the next picture.
 */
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
#include "ui/home/road/TransitionActivities.h"

namespace Runtime {
namespace {

using engine::make;

struct ShellPictures : WindowTest {
    // The publishing task is finished before more time is run, so the picture that follows is of
    // the requested activity. Data may stay null, as it does for LOADING.
    void showActivity(const char* id, engine::Ref<engine::Shared> data = nullptr) {
        finish(WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage{id, true, data}));
        run(1);
    }
};

TEST_F(ShellPictures, Activities) {
    const engine::Ref<engine::Object> splash = find("splash")->find("_loadingPart");
    // Switched on by hand, because this picture is taken before SetUp and Initialize run.
    splash->setActive(true);
    savePictures("splash");
    Get<SplashScreen>().SetUp();
    Get<SplashScreen>().Initialize(true, false);
    savePictures("soft-update");
    tap("splash/_softCancelButton");
    showActivity(ActivityIds::LOADING);
    savePictures("loading");
    showActivity(ActivityIds::NEXT_STAGE, make<NextStageActivity::Data>(1, 2, false));
    savePictures("next-stage");
    showActivity(ActivityIds::NEXT_STAGE, make<NextStageActivity::Data>(1, 3, true));
    savePictures("next-stage-chased");
}

TEST_F(ShellPictures, Overlays) {
    Get<BlockScreen>().Show();
    run(1.2f);
    savePictures("block");
    // Hidden again so that it does not cover the next overlay.
    Get<BlockScreen>().Hide();
    Get<UIProcessing>().Intialize();
    WorldMessenger::Publish(IAPScope{}, StartIAPProcessMessage{});
    savePictures("processing");
    WorldMessenger::Publish(IAPScope{}, StopIAPProcessMessage{});
    // The retry action is an empty task, as the test never taps it.
    Get<RequestRetryScreen>().Display([] { return engine::Task<>(); });
    savePictures("retry");
}

TEST_F(ShellPictures, DialogsAndToasts) {
    const auto nothing = [] {};
    ConfirmActionModal::Ask(make<ConfirmActionModal::Data>(
        "Delete account",
        "All your progress will be <color=red>lost for good</color>. Are you sure that you want to delete it?", nothing,
        nothing));
    run(1);
    Get<ToastManager>().Initialize();
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{"Copied", ToastType::Success});
    // Short enough to catch the toast together with the dialog; the longer run after the picture
    // gives the toast time to go.
    run(0.6f);
    savePictures("confirm");
    run(3);
    // Umlauts, right-to-left Arabic, Japanese, a line break and custom button words all go through
    // one dialog.
    const auto custom = make<ConfirmActionModal::Data>(
        "Spielstand überschreiben", "هل أنت متأكد من أنك تريد حذف حسابك؟\nアカウントを削除してもよろしいですか？",
        nothing, nothing, "Überschreiben", "Behalten");
    WorldMessenger::Publish(UIScope{}, HideAllAndShowModalMessage{ModalIds::CONFIRM_ACTION_CUSTOM, custom, true, true});
    WorldMessenger::Publish(UIScope{}, ShowPowerChangeMessage{1240, 85});
    run(1);
    savePictures("confirm-custom");
}

}  // namespace
}  // namespace Runtime
