/*
 * Carries the shared life cycle of modals, controls and activities. Initialize begins a life and
 * the cleanup ends it, and a modal announces each stage on the UI scope. Closing is only a
 * published request that UIManager serves, and it hits whichever modal is on top.
 */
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
#include "engine/task/Scheduler.h"
#include "engine/windows/Windows.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(BaseActivity);
COMPONENT(BaseModalBackDrop);

// Names no modal, so it fits only while this one is in front; CloseOnceOpenAsync waits for that.
void BaseModal<>::Close(bool animation) { WorldMessenger::Publish(UIScope{}, HideModalMessage{animation}); }
Task<> BaseModal<>::CloseAsync(bool animation) {
    return WorldMessenger::PublishAsync(UIScope{}, HideModalMessage{animation});
}

void BaseModal<>::PressBackKey() {
    if (backKeyPresses.empty()) return Close();
    const auto isThere = [](const Ref<engine::Button>& button) { return button->object().activeInScene(); };
    // The first listed button that is active gets the click. If buttons are listed but none is
    // active, the key does nothing.
    const auto button = std::ranges::find_if(backKeyPresses, isThere);
    if (button != backKeyPresses.end()) Ref(*button)->onClick();
}

Task<> BaseModal<>::CloseOnceOpenAsync(bool animation) {
    const engine::Token life = Life();
    const UIManager& windows = Get<UIManager>();
    // Due when windows rest and this modal is in front, or when its life is over and there is
    // nothing left to close.
    const auto isDue = [&] {
        return !windows.IsTransitioning() && (life.isCancelled() || windows.CurrentModal() == this);
    };
    if (IsAlive()) {
        isLeaving = true;
        engine::Windows::setTakesTaps(*this, false);
    }
    if (!isDue()) co_await engine::waitUntil(isDue, destroyToken());
    // Once the life has ended, the request would close some other modal.
    if (!life.isCancelled()) co_await CloseAsync(animation);
}

Task<> BaseModal<>::Initialize(Args args) {
    isFinishedTransition = false;
    isCleanedUp = false;
    object().setLocalRotation(engine::NoRotation);
    isLeaving = false;
    BeginLife();
    co_await InitializeWith(args);
    WorldMessenger::Publish(UIScope{}, InitializedModalMessage{this});
}

Task<> BaseModal<>::WillPushEnter(Args) {
    WorldMessenger::Publish(UIScope{}, WillEnterModalMessage{this});
    return {};
}

void BaseModal<>::DidPushEnter(Args) {
    isFinishedTransition = true;
    // CloseOnceOpenAsync may have been called while the modal was still entering, so its taps are
    // turned off again here.
    if (isLeaving) engine::Windows::setTakesTaps(*this, false);
    engine::run(Get<AudioManager>().PlaySfx(SoundIds::OPEN_POPUP));
    WorldMessenger::Publish(UIScope{}, DidEnterModalMessage{this});
}

Task<> BaseModal<>::WillPopExit(Args args) {
    Ref<BaseCloseModalData> data;
    MemoryExtensions::BeginGet(args).Get(data);
    // The data is the one CloseModal hands over; whoever closes a modal must pass it.
    WorldMessenger::Publish(UIScope{}, WillPopExitModalMessage{this, data->shouldEnableHomeProgress});
    return {};
}

Task<> BaseModal<>::Cleanup() {
    isFinishedTransition = false;
    // The caller awaits this first EndLife; the one in FinishCleanup runs unawaited.
    const Task<> ending = EndLife();
    FinishCleanup();
    return ending;
}

void BaseModal<>::FinishCleanup() {
    // Both Cleanup and UIManager's CloseModal come here, yet the message goes out once for each
    // Initialize.
    if (isCleanedUp) return;
    isCleanedUp = true;
    isFinishedTransition = false;
    engine::run(EndLife());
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
    BeginLife();
    return {};
}

Task<> BaseControl::Cleanup(Args) { return EndLife(); }

Task<> BaseControl::CloseWithWindow() {
    const Task<> own = Cleanup({});
    // Ends the life whatever Cleanup did, while the caller awaits Cleanup's task alone.
    engine::run(EndLife());
    return own;
}

Task<> BaseActivity::Initialize(Args) {
    BeginLife();
    return {};
}

void BaseModalBackDrop::CallClickBackdropEvent() {
    Get<AudioManager>().PlayClick();
    WorldMessenger::Publish(UIScope{}, HideModalMessage{.PlayAnimation = true});
}

}  // namespace Runtime
