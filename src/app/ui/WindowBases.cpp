#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "app/ui/BaseScreen.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "engine/controls/SafeArea.h"
#include "engine/scene/Object.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(BaseActivity);
COMPONENT(BaseModalBackDrop);

void BaseModal<>::Close(bool animation) { WorldMessenger::Publish(UIScope{}, HideModalMessage{animation}); }
Task<> BaseModal<>::CloseAsync(bool animation) {
    return WorldMessenger::PublishAsync(UIScope{}, HideModalMessage{animation});
}

void BaseModal<>::CloseOnceOpen(bool animation) {
    if (!Get<UIManager>().IsTransitioning()) return Close(animation);
    engine::run([animation, opening = lifeCycleCts.token()]() -> Task<> {
        co_await engine::waitUntil([] { return !Get<UIManager>().IsTransitioning(); }, opening);
        Close(animation);
    });
}

Task<> BaseModal<>::Initialize(Args args) {
    isFinishedTransition = false;
    isCleanedUp = false;
    object().setLocalRotation(engine::NoRotation);
    lifeCycleCts = {};
    try {
        co_await InitializeWith(args);
    } catch (...) {
        lifeCycleCts.cancel();  // a window that doesn't open is never cleaned up
        throw;
    }
    WorldMessenger::Publish(UIScope{}, InitializedModalMessage{this});
}

Task<> BaseModal<>::WillPushEnter(Args) {
    WorldMessenger::Publish(UIScope{}, WillEnterModalMessage{this});
    return {};
}

void BaseModal<>::DidPushEnter(Args) {
    isFinishedTransition = true;
    engine::run(Get<AudioManager>().PlaySfx(SoundIds::OPEN_POPUP));
    WorldMessenger::Publish(UIScope{}, DidEnterModalMessage{this});
}

Task<> BaseModal<>::WillPopExit(Args args) {
    Ref<BaseCloseModalData> data;
    MemoryExtensions::BeginGet(args).Get(data);
    WorldMessenger::Publish(UIScope{}, WillPopExitModalMessage{this, data->shouldEnableHomeProgress});
    return {};
}

Task<> BaseModal<>::Cleanup() {
    FinishCleanup();
    return {};
}

void BaseModal<>::FinishCleanup() {
    if (isCleanedUp) return;
    isCleanedUp = true;
    isFinishedTransition = false;
    lifeCycleCts.cancel();
    WorldMessenger::Publish(UIScope{}, CleanupModalMessage{this});
}

void CloseScreen(bool animation) { WorldMessenger::Publish(UIScope{}, HideScreenMessage{animation}); }
Task<> CloseScreenAsync(bool animation) {
    return WorldMessenger::PublishAsync(UIScope{}, HideScreenMessage{animation});
}

void FitSafeArea(engine::View& screen) {
    if (const Ref<engine::SafeArea> area = screen.get<engine::SafeArea>()) area->recompute();
}

Task<> BaseControl::Initialize(Args) {
    lifeCycleCts = {};
    return {};
}

Task<> BaseControl::Cleanup(Args) {
    lifeCycleCts.cancel();
    return {};
}

void BaseModalBackDrop::CallClickBackdropEvent() {
    Get<AudioManager>().PlayClick();
    WorldMessenger::Publish(UIScope{}, HideModalMessage{.PlayAnimation = true});
}

}  // namespace Runtime
