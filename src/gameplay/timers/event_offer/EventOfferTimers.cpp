#include "gameplay/timers/event_offer/EventOfferTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/Ranking.h"
#include "data/save/SaveLoadManager.h"
#include "events/leaderboards/GeneralRankService.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

constexpr float CHECK_RANK_INTERVAL = 20;
constexpr int LEAST_UPLOAD_DELAY = 61;  // a shorter one switches uploads off

}  // namespace

EventOfferTimer::EventOfferTimer()
    : _uploadDelay(Get<RemoteConfigManager>().GetGeneralConfig().EventOfferUpdateResourceDelay) {}

EventOfferTimer::Season EventOfferTimer::Look() const {
    const PlayerEventOfferOperation& event = RunningEvent();
    return {event.IsCanShow(), event.IsWaitingNextEvent(), event.GetRemainTime(), event.GetRemainTimeToStart()};
}

void EventOfferTimer::Tick() {
    GameplayManager& gameplay = Get<GameplayManager>();
    if (gameplay.IsTransitioningFromEventOffer || gameplay.IsTransitioningFromWorld) return;
    Tell(false);
    if (RunningEvent().MustLeave()) return engine::run(gameplay.LeaveEndedSeason());
    engine::run(Get<SaveLoadManager>().LoadEventsOffer());
    KeepRanking();
}

void EventOfferTimer::KeepRanking() {
    const auto isDue = [this](float& wait, float period) {
        if ((wait -= Interval()) > 0) return false;
        wait = period;
        return true;
    };
    PlayerEventOfferOperation& event = RunningEvent();
    if (isDue(_untilRanking, CHECK_RANK_INTERVAL) && event.IsInEvent()) event.CheckAndUpdateRankStates();
    const bool uploads = event.IsInEvent() && _uploadDelay >= LEAST_UPLOAD_DELAY && !event.CurrentDocumentId().empty();
    if (uploads && isDue(_untilUpload, float(_uploadDelay))) engine::run(UpdateRankDataResourceAsync());
}

engine::Task<> EventOfferTimer::UpdateRankDataResourceAsync() {
    const PlayerEventOfferOperation& event = RunningEvent();
    const RankRow player = Ranking::PlayerRow(event.Score());
    try {
        co_await Get<GeneralRankService>().CheckAndUpdateResource(EventId::EventOffer, event.EventId(),
                                                                  event.CurrentDocumentId(), player->Id, player->Name,
                                                                  player->AvatarId, player->CurrentValue);
    } catch (const std::exception&) {
        // The next upload brings a newer score anyway.
    }
}

double EventOfferDiscountMiniGameTimer::Remaining() const { return RunningEvent().GetRemainTimeToDiscountMiniGame(); }
double EventOfferRankMiniGameTimer::Remaining() const { return RunningEvent().GetRemainTimeToRankMiniGame(); }

void EventOfferRankMiniGameTimer::OnOver() {
    RunningEvent().ProcessFinishedMiniGameRank();
    Get<SaveLoadManager>().Save();
}

void EventOfferGiveCurrencyTimer::CheckAndInitialize() {
    Start();
    _canWatchAds = RunningEvent().CanWatchAdsCurrency();
    PushToAll([this](IEventOfferGiveCurrencyUI& ui) { Welcome(ui); });
}

void EventOfferGiveCurrencyTimer::Welcome(IEventOfferGiveCurrencyUI& ui) {
    ui.SetupEventOfferGiveCurrencyVisual();
    ui.UpdateEventOfferGiveCurrencyVisual(RunningEvent().GetRemainTimeToWatchAdsCurrency());
}

void EventOfferGiveCurrencyTimer::Tick() {
    const bool canWatch = RunningEvent().CanWatchAdsCurrency();
    if (std::exchange(_canWatchAds, canWatch) != canWatch) {
        PushToAll([](IEventOfferGiveCurrencyUI& ui) { ui.SetupEventOfferGiveCurrencyVisual(); });
        WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
    }
    if (canWatch) return;
    PushToAll([time = RunningEvent().GetRemainTimeToWatchAdsCurrency()](IEventOfferGiveCurrencyUI& ui) {
        ui.UpdateEventOfferGiveCurrencyVisual(time);
    });
}

void EventOfferIAPPackageTimer::CheckAndInitialize() {
    PlayerEventOfferOperation& event = RunningEvent();
    if (!RunIf(event.CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId)))
        return PushToAll([](IEventOfferIAPPackageUI& ui) { ui.SetEventOfferIAPPackageVisual(); });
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
    CheckAndInitialize();
    // The next of its slot takes over.
    WorldMessenger::Publish(EventOfferScope{}, UpdateTriggeredIAPPackageStateMessage{_productId});
}

}  // namespace Runtime
