/*
 * Runs the stage's clocks for the ad boost, the favourite food, the helper and the extra worker.
 * Each look reads the state from the save operations or the gameplay manager and pushes it to the
 * UIs; the extra worker's clock publishes a message instead. The boost and food clocks stop
 * themselves once their time is over, whereas the helper's clock goes on through all phases.
 * Phases are remembered only to tell a change, which needs a set-up call, from a plain update of
 * the time.
 */
#include "gameplay/timers/world/StageTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

// The event offer has a boost of its own, so the source is chosen at each call and not kept from
// the start.
double RemainingBoost() {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    return save.PlayerEventOfferOperation->IsInEvent() ? save.PlayerEventOfferOperation->GetRemainBoostAdsTotalSeconds()
                                                       : save.PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds();
}

// Full display for a start or a joining UI: set-up comes before the first time, and with nothing
// left only the end call is made.
void ShowBoost(IBoostAdsUI& ui, double remaining) {
    if (remaining <= 0) return ui.EndTimeBoostAds();
    ui.SetupBoostAds();
    ui.UpdateTimeBoostAds(remaining);
}

void ShowFavoriteFood(ISelectFavoriteUI& ui, const GameplayManager::FavoriteFoodTime& time) {
    if (time.isOver) return ui.EndFavoriteFood();
    ui.SetupSelectFavoriteFoodVisual(time.isInDelay);
    ui.UpdateFavoriteFood(time.remainSeconds, time.isInDelay);
}

}  // namespace

void BoostAdsTimer::CheckAndInitialize() {
    const double remaining = RemainingBoost();
    if (remaining > 0) Start(Interval());
    // Pushed even when the clock was not started, so that the UIs get the end call.
    PushToAll([&](IBoostAdsUI& ui) { ShowBoost(ui, remaining); });
}

void BoostAdsTimer::Tick() {
    const double remaining = RemainingBoost();
    PushToAll([&](IBoostAdsUI& ui) { remaining > 0 ? ui.UpdateTimeBoostAds(remaining) : ui.EndTimeBoostAds(); });
    if (remaining <= 0) DeInitialize();
}

void BoostAdsTimer::Welcome(IBoostAdsUI& ui) { ShowBoost(ui, RemainingBoost()); }

void SelectFavoriteFoodTimer::CheckAndInitialize() {
    const auto time = Get<GameplayManager>().TryGetRemainSelectedFoodFavoriteTime();
    if (!time.isOver) Start(Interval());
    _isDelaying = time.isInDelay;
    PushToAll([&](ISelectFavoriteUI& ui) { ShowFavoriteFood(ui, time); });
}

void SelectFavoriteFoodTimer::Tick() {
    const auto time = Get<GameplayManager>().TryGetRemainSelectedFoodFavoriteTime();
    // If _isDelaying is false and the new look is in the delay, the phase differs and the UIs are
    // set up again. The end counts as a change too, which leads to the end call.
    const bool isSamePhase = !time.isOver && time.isInDelay == _isDelaying;
    // The old value has been compared above, so it can be replaced before the push.
    _isDelaying = time.isInDelay;
    PushToAll([&](ISelectFavoriteUI& ui) {
        if (isSamePhase)
            ui.UpdateFavoriteFood(time.remainSeconds, time.isInDelay);
        else
            ShowFavoriteFood(ui, time);
    });
    if (time.isOver) DeInitialize();
}

void SelectFavoriteFoodTimer::Welcome(ISelectFavoriteUI& ui) {
    ShowFavoriteFood(ui, Get<GameplayManager>().TryGetRemainSelectedFoodFavoriteTime());
}

void InviteHelperTimer::CheckAndInitialize() {
    // A fresh start forgets the phase of an earlier run; a repeated call while running keeps it.
    if (!IsInitialized()) _phase = Phase::None;
    Start(1.f);
    PushToAll([](IInviteHelperUI& ui) { ShowWhetherTriggered(ui); });
    CheckAndUpdateState(true);
}

void InviteHelperTimer::ShowWhetherTriggered(IInviteHelperUI& ui) {
    if (Get<SaveLoadManager>().PlayerHelperOperation->IsTriggered())
        ui.EnableInviteHelper();
    else
        ui.DisableInviteHelper();
}

void InviteHelperTimer::Welcome(IInviteHelperUI& ui) {
    ShowWhetherTriggered(ui);
    // Forced, because a UI that has just joined needs the set-up call although the phase is
    // unchanged. The push goes to all UIs, not just to this one.
    CheckAndUpdateState(true);
}

// Calls the set-up once per change: with _phase at Invited, an unforced Enter for Invited does
// nothing, while one for AskForExtend stores it and calls its set-up on each UI.
void InviteHelperTimer::Enter(Phase phase, bool force, void (IInviteHelperUI::*setup)()) {
    if (!force && _phase == phase) return;
    _phase = phase;
    PushToAll([&](IInviteHelperUI& ui) { (ui.*setup)(); });
}

// The first condition that holds decides the phase, so the order of the branches matters. Each
// look enters the phase first and then sends the time that belongs to it.
void InviteHelperTimer::CheckAndUpdateState(bool force) {
    const engine::Ref<PlayerHelperOperation> helper = Get<SaveLoadManager>().PlayerHelperOperation;
    double remaining = 0;
    if (helper->IsAvailableToInvite()) {
        // Nothing is counted down while the helper can be invited, so this leaves without a time
        // update.
        return Enter(Phase::Available, force, &IInviteHelperUI::SetupInviteHelperWhenAvailableToInvite);
    } else if (helper->IsInInvitedDuration()) {
        Enter(Phase::Invited, force, &IInviteHelperUI::SetupInviteHelperWhenInInviteDuration);
        remaining = helper->GetRemainTimeInvite();
    } else if (helper->IsInWaitingAskExtendDuration()) {
        Enter(Phase::AskForExtend, force, &IInviteHelperUI::SetupInviteHelperWhenInAskForExtendDuration);
        remaining = helper->GetRemainTimeToAvailableInvite();
    } else if (helper->IsInExtendInviteDuration()) {
        Enter(Phase::Extended, force, &IInviteHelperUI::SetupInviteHelperWhenInExtendDuration);
        remaining = helper->GetRemainTimeExtendInvite();
    } else {
        // While an ad for the extension plays, the helper stays as it is.
        if (force || !helper->DelayRemoveHelperWhenWatchingAdsExtend())
            Enter(Phase::Waiting, force, &IInviteHelperUI::SetupInviteHelperWhenWaitingToAvailable);
        remaining = helper->GetRemainTimeToAvailableInvite();
    }
    // The flags come from _phase, not from the branch taken. While the ad holds back the change to
    // Waiting, they still name the earlier phase, though the time is already that until the next
    // invitation.
    PushToAll([&](IInviteHelperUI& ui) {
        ui.UpdateCurrentInviteHelperTimeRemain(remaining, _phase == Phase::Waiting, _phase == Phase::Invited,
                                               _phase == Phase::Extended, _phase == Phase::AskForExtend);
    });
}

void ExtraWorkerTimer::CheckAndInitialize() {
    if (Get<SaveLoadManager>().PlayerWorldOperation->IsEnableExtraWorker())
        Start(1.f);
    else
        DeInitialize();
}

void ExtraWorkerTimer::Tick() {
    // Only the tick that finds the worker gone goes on; it publishes the message and then stops
    // the clock, so one run tells of the end once.
    if (Get<SaveLoadManager>().PlayerWorldOperation->IsEnableExtraWorker()) return;
    WorldMessenger::Publish(LoopOfferAdsScope{}, FinishedExtraWorkerMessage{});
    DeInitialize();
}

}  // namespace Runtime
