/*
 * Runs two clocks of progress: the quests of the first days and the activity events that follow
 * one another. The first just opens days and tells the time. The second may start an event on a
 * tick, so it looks at the operation both before and after doing so.
 */
#include "gameplay/timers/features/ProgressTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ProgressMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

PlayerOnboardQuestOperation& FirstDays() { return *Get<SaveLoadManager>().PlayerOnboardQuestOperation; }
PlayerIntervalActivityEventOperation& Events() { return *Get<SaveLoadManager>().PlayerIntervalActivityEventOperation; }

}  // namespace

void OnboardQuestTimer::CheckAndInitialize() {
    if (RunIf(FirstDays().IsInitedOnboardQuest())) PushToAll([this](IOnboardQuestTimerUI& ui) { Welcome(ui); });
}

void OnboardQuestTimer::Tick() {
    // Read before the next day is opened, so opening it does not affect the time told in this
    // tick.
    const double time = FirstDays().GetRemainTimeToEnd();
    FirstDays().CheckAndInitNextDay();
    PushToAll([time](IOnboardQuestTimerUI& ui) { ui.UpdateCurrentOnboardQuestTime(time); });
}

void OnboardQuestTimer::Welcome(IOnboardQuestTimerUI& ui) {
    ui.SetupOnboardQuestVisual();
    ui.UpdateCurrentOnboardQuestTime(FirstDays().GetRemainTimeToEnd());
}

void IntervalActivityTimer::CheckAndInitialize() {
    Start();
    TryAutoTrigger();
    // Read after the trigger, so an event started here is not taken for a change by the first
    // tick.
    _wasEventActive = Events().IsEventActive(IS_TYCOON);
    PushToAll([](IIntervalActivityUI& ui) { Tell(ui, true); });
}

void IntervalActivityTimer::Tick() {
    const bool isActive = Events().IsEventActive(IS_TYCOON);
    // Has to be found before TryAutoTrigger, which may start the next event in the same tick.
    const bool hasEnded = _wasEventActive && !isActive;
    if (hasEnded) WorldMessenger::Publish(DataScope{}, IntervalActivityEventEndedMessage{IS_TYCOON});
    TryAutoTrigger();
    // The first event also becomes active without a start: when its feature opens while it runs.
    const bool wasActive = std::exchange(_wasEventActive, Events().IsEventActive(IS_TYCOON));
    // When one event ends and another starts in one tick, the stored state goes from true to true
    // and shows no change; hasEnded still makes the windows set up anew.
    const bool isNew = hasEnded || wasActive != _wasEventActive;
    PushToAll([isNew](IIntervalActivityUI& ui) { Tell(ui, isNew); });
}

void IntervalActivityTimer::TryAutoTrigger() {
    // Saves only when an event was really started, not on each tick.
    if (Events().TryTriggerEvent(0, IS_TYCOON).isTriggered) Get<SaveLoadManager>().Save();
}

void IntervalActivityTimer::Tell(IIntervalActivityUI& ui, bool isNew) {
    if (isNew) ui.SetupIntervalActivityTimer();
    ui.UpdateIntervalActivityTimer(Events().GetRemainingTime(IS_TYCOON), Events().GetCooldownRemainingTime(IS_TYCOON),
                                   Events().IsEventActive(IS_TYCOON));
}

}  // namespace Runtime
