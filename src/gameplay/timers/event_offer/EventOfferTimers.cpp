/*
 * Reads the running event afresh at each look, passes its state to the windows and reports changes
 * to the rest of the game by message. The season clock tells its windows first, then either leaves
 * an ended season or loads, ranks and uploads. The gift and pack clocks watch a condition, and a
 * change of it redraws their windows before the message goes out.
 */
#include "gameplay/timers/event_offer/EventOfferTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
static constexpr float CHECK_RANK_INTERVAL = 20;

EventOfferTimer::Season EventOfferTimer::Look() const {
    const PlayerEventOfferOperation& event = RunningEvent();
    return {event.IsCanShow(), event.IsWaitingNextEvent(), event.GetRemainTime(), event.GetRemainTimeToStart()};
}

void EventOfferTimer::Tick() {
    GameplayManager& gameplay = Get<GameplayManager>();
    // Nothing is told, loaded or ranked while a map change is under way; the next look comes an
    // interval later.
    if (gameplay.IsTransitioningFromEventOffer || gameplay.IsTransitioningFromWorld) return;
    Tell(false);
    // Leaving ends this look, so an ended season is neither loaded again nor ranked here.
    if (RunningEvent().MustLeave()) return engine::run(gameplay.LeaveEndedSeason());
    engine::run(Get<SaveLoadManager>().LoadEventsOffer());
    KeepRanking();
}

void EventOfferTimer::KeepRanking() {
    PlayerEventOfferOperation& event = RunningEvent();
    if (!event.IsInEvent()) return;
    // Counts looks, not frames. From 0 the first look in the event gives -1 and checks at once;
    // from 20, at one second a look, the next check comes 20 looks later. Looks outside the event
    // don't count.
    if ((_untilRanking -= Interval()) <= 0) {
        _untilRanking = CHECK_RANK_INTERVAL;
        event.CheckAndUpdateRankStates();
    }
    // Offered at every look in the event, also between two rank checks; the upload object decides
    // when it is due.
    _upload.SendWhenDue(RankBoard(EventId::EventOffer, event.EventId()), event.CurrentDocumentId(), event.Score());
}

double EventOfferDiscountMiniGameTimer::Remaining() const { return RunningEvent().GetRemainTimeToDiscountMiniGame(); }
double EventOfferRankMiniGameTimer::Remaining() const { return RunningEvent().GetRemainTimeToRankMiniGame(); }

void EventOfferRankMiniGameTimer::OnOver() {
    RunningEvent().ProcessFinishedMiniGameRank();
    // Saved right after the result has been processed, so that both stay together.
    Get<SaveLoadManager>().Save();
}

void EventOfferGiveCurrencyTimer::CheckAndInitialize() {
    Start();
    // Stored before the windows are told, so that the next Tick compares with what they have just
    // been shown.
    _canWatchAds = RunningEvent().CanWatchAdsCurrency();
    PushToAll([this](IEventOfferGiveCurrencyUI& ui) { Welcome(ui); });
}

void EventOfferGiveCurrencyTimer::Welcome(IEventOfferGiveCurrencyUI& ui) {
    ui.SetupEventOfferGiveCurrencyVisual();
    ui.UpdateEventOfferGiveCurrencyVisual(RunningEvent().GetRemainTimeToWatchAdsCurrency());
}

void EventOfferGiveCurrencyTimer::Tick() {
    const bool canWatch = RunningEvent().CanWatchAdsCurrency();
    // exchange stores the new answer and returns the old one, so this branch is entered once per
    // change, in either direction.
    if (std::exchange(_canWatchAds, canWatch) != canWatch) {
        PushToAll([](IEventOfferGiveCurrencyUI& ui) { ui.SetupEventOfferGiveCurrencyVisual(); });
        WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
    }
    // While a gift can be had there is no wait to show.
    if (canWatch) return;
    PushToAll([time = RunningEvent().GetRemainTimeToWatchAdsCurrency()](IEventOfferGiveCurrencyUI& ui) {
        ui.UpdateEventOfferGiveCurrencyVisual(time);
    });
}

void EventOfferIAPPackageTimer::CheckAndInitialize() {
    PlayerEventOfferOperation& event = RunningEvent();
    // RunIf also stops the clock when the pack may not be shown; the windows then redraw without a
    // time.
    if (!RunIf(event.CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId)))
        return PushToAll([](IEventOfferIAPPackageUI& ui) { ui.SetEventOfferIAPPackageVisual(); });
    // Has to come before the push, because Welcome reads the remaining time that this call may
    // have begun.
    event.CheckAndTriggerIAPPackage(event.Tables().Pack(_productId));
    PushToAll([this](IEventOfferIAPPackageUI& ui) { Welcome(ui); });
}

double EventOfferIAPPackageTimer::Remaining() const {
    return RunningEvent().GetRemainTimeToStopTheIAPPackage(RunningEvent().Tables().Pack(_productId));
}

void EventOfferIAPPackageTimer::Welcome(IEventOfferIAPPackageUI& ui) {
    ui.SetEventOfferIAPPackageVisual();
    ui.UpdateCurrentEventOfferIAPPackageTime(Remaining());
}

void EventOfferIAPPackageTimer::Tick() {
    if (RunningEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId))
        return PushToAll([time = Remaining()](auto& ui) { ui.UpdateCurrentEventOfferIAPPackageTime(time); });
    // The condition has just failed, so this normally takes the branch that stops the clock and
    // redraws the windows. Only then is the message published.
    CheckAndInitialize();
    // The next of its slot takes over.
    WorldMessenger::Publish(EventOfferScope{}, UpdateTriggeredIAPPackageStateMessage{_productId});
}

}  // namespace Runtime
