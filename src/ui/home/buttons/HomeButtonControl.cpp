/*
 * Gives the home screen's buttons their common frame: hide first, wire the tap, then let SetUp
 * listen and decide whether to show. Subscriptions and farewell actions are collected along the
 * way, so DeInitialize can undo them without knowing the kind of button. Windows, toasts and
 * flying icons are requested by messages in the UI scope, not built here.
 */
#include "ui/home/buttons/HomeButtonControl.h"

#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "tutorial/TutorialManager.h"
#include "ui/effects/ButtonMarks.h"

namespace Runtime {

void HomeButtonControl::describe(engine::Fields<HomeButtonControl>& f) {
    OPTIONAL_LIST(HomeButtonControl, _clickButton, _visual, _remainTimeText)
}

void HomeButtonControl::Initialize() {
    // Undoes an earlier Initialize, or each message would reach the handlers twice.
    DeInitialize();
    if (!_visual) _visual = &_clickButton->object();
    // Hidden before SetUp, which may show it again at once.
    _visual->setActive(false);
    if (_clickButton) UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    SetUp();
}

void HomeButtonControl::DeInitialize() {
    _subscriptions.dispose();
    // The list is emptied before the actions run, so a second call finds nothing left and no timer
    // is unregistered twice.
    for (const auto& farewell : std::exchange(_farewells, {})) farewell();
}

void HomeButtonControl::Show(bool isWanted) {
    if (_visual) _visual->setActive(isWanted);
}

void HomeButtonControl::SetGrey(bool isGrey) {
    _clickButton->get<CommonButton>()->SetInteractable(!isGrey, false, isGrey, false);
    // A grey button shouldn't draw the eye; a mark that the button doesn't have is skipped.
    for (const char* call : {"dot", "soft-hand"})
        if (const auto mark = _clickButton->object().childNamed(call)) mark->setActive(!isGrey);
}

void HomeButtonControl::ShowTime(double seconds) { Deadline::Show(*_remainTimeText, seconds); }

void HomeButtonControl::DefineForTutorials(TutorialKey key) const {
    Get<TutorialManager>().DefineButton(key, _clickButton->get<engine::Rect>());
}

void HomeButtonControl::OnProgress(const std::function<void()>& handler) {
    // A new stall level, stage or kill target can each change what is unlocked, so they share one
    // handler.
    On<UpdatedStallLevelMessage>(DataScope{}, handler);
    On<StartStageMessage>(GameplayScope{}, handler);
    On<UpdatedCurrentKillTargetMessage>(GameplayScope{}, handler);
}

void HomeButtonControl::FollowClock(IUpdateTime* listener) {
    Get<TimeManager>().RegisterUpdateTime(listener);
    // Keeps a plain pointer, so the listener must live until this has run.
    _farewells.push_back([listener] { Get<TimeManager>().UnRegisterUpdateTime(listener); });
}

void HomeButtonControl::Open(const std::string& window, engine::Ref<IModalData> data) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(window, std::move(data)));
}

/// What the new stage brings comes once the journey is over.
static engine::Task<> FlyInAfterJourney(StartFlyIconMessage flight) {
    // This can wait over many frames, which is why the flight is held by value: the caller has
    // returned by then.
    co_await engine::waitUntil([] { return !engine::scene().findNamed(ActivityIds::NEXT_STAGE); });
    engine::run(Get<AudioManager>().PlaySfx(SoundIds::SOUND_UNLOCK_UPGRADE));
    WorldMessenger::Publish(UIScope{}, flight);
}

void HomeButtonControl::FlyIn(FlyIconType icon, float stayTime) {
    engine::run(FlyInAfterJourney({.FlyIconType = icon,
                                   .UseDefaultPosition = true,
                                   .ScaleTarget = 0.5f,
                                   .StayTime = stayTime,
                                   .HideTarget = true}));
}

bool HomeButtonControl::IsUnlocked(UnlockFeatureType feature) {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
}

bool HomeButtonControl::IsIntroduced(UnlockFeatureType feature) {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForIntroduce(feature);
}

void HomeButtonControl::Warn(std::string text) {
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{std::move(text), ToastType::Warning});
}

}  // namespace Runtime
