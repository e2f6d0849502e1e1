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
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

constexpr float CHECK_RANK_INTERVAL = 20;
constexpr int LEAST_UPLOAD_DELAY = 61;  // a shorter one switches uploads off

PlayerEventOfferOperation& TimedEvent() { return *Get<SaveLoadManager>().PlayerEventOfferOperation; }

}  // namespace

EventOfferTimer::EventOfferTimer()
    : _uploadDelay(Get<RemoteConfigManager>().GetGeneralConfig().EventOfferUpdateResourceDelay) {}

EventOfferTimer::Season EventOfferTimer::Look() const {
    const PlayerEventOfferOperation& event = TimedEvent();
    return {event.IsCanShow(), event.IsWaitingNextEvent(), event.GetRemainTime(), event.GetRemainTimeToStart()};
}

void EventOfferTimer::Tick() {
    GameplayManager& gameplay = Get<GameplayManager>();
    if (gameplay.IsTransitioningFromEventOffer || gameplay.IsTransitioningFromWorld) return;
    Tell(false);
    if (TimedEvent().MustLeave()) return engine::run(gameplay.LeaveEndedSeason());
    engine::run(Get<SaveLoadManager>().LoadEventsOffer());
    KeepRanking();
}

void EventOfferTimer::KeepRanking() {
    const auto isDue = [this](float& wait, float period) {
        if ((wait -= Interval()) > 0) return false;
        wait = period;
        return true;
    };
    PlayerEventOfferOperation& event = TimedEvent();
    if (isDue(_untilRanking, CHECK_RANK_INTERVAL) && event.IsInEvent()) event.CheckAndUpdateRankStates();
    const bool uploads = event.IsInEvent() && _uploadDelay >= LEAST_UPLOAD_DELAY && !event.CurrentDocumentId().empty();
    if (uploads && isDue(_untilUpload, float(_uploadDelay))) engine::run(UpdateRankDataResourceAsync());
}

engine::Task<> EventOfferTimer::UpdateRankDataResourceAsync() {
    const PlayerEventOfferOperation& event = TimedEvent();
    const RankRow player = Ranking::PlayerRow(event.Score());
    try {
        co_await Get<GeneralRankService>().CheckAndUpdateResource(EventId::EventOffer, event.EventId(),
                                                                  event.CurrentDocumentId(), player->Id, player->Name,
                                                                  player->AvatarId, player->CurrentValue);
    } catch (const std::exception&) {
        // The next upload brings a newer score anyway.
    }
}

double EventOfferDiscountMiniGameTimer::Remaining() const { return TimedEvent().GetRemainTimeToDiscountMiniGame(); }
double EventOfferRankMiniGameTimer::Remaining() const { return TimedEvent().GetRemainTimeToRankMiniGame(); }

void EventOfferRankMiniGameTimer::OnOver() {
    TimedEvent().ProcessFinishedMiniGameRank();
    Get<SaveLoadManager>().Save();
}

void EventOfferGiveCurrencyTimer::CheckAndInitialize() {
    Start();
    _canWatchAds = TimedEvent().CanWatchAdsCurrency();
    PushToAll([this](IEventOfferGiveCurrencyUI& ui) { Welcome(ui); });
}

void EventOfferGiveCurrencyTimer::Welcome(IEventOfferGiveCurrencyUI& ui) {
    ui.SetupEventOfferGiveCurrencyVisual();
    ui.UpdateEventOfferGiveCurrencyVisual(TimedEvent().GetRemainTimeToWatchAdsCurrency());
}

void EventOfferGiveCurrencyTimer::Tick() {
    const bool canWatch = TimedEvent().CanWatchAdsCurrency();
    if (std::exchange(_canWatchAds, canWatch) != canWatch) {
        PushToAll([](IEventOfferGiveCurrencyUI& ui) { ui.SetupEventOfferGiveCurrencyVisual(); });
        WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
    }
    if (canWatch) return;
    PushToAll([time = TimedEvent().GetRemainTimeToWatchAdsCurrency()](IEventOfferGiveCurrencyUI& ui) {
        ui.UpdateEventOfferGiveCurrencyVisual(time);
    });
}

void EventOfferIAPPackageTimer::CheckAndInitialize() {
    PlayerEventOfferOperation& event = TimedEvent();
    if (!RunIf(event.CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId)))
        return PushToAll([](IEventOfferIAPPackageUI& ui) { ui.SetEventOfferIAPPackageVisual(); });
    event.CheckAndTriggerIAPPackage(event.Tables().Pack(_productId));
    PushToAll([this](IEventOfferIAPPackageUI& ui) { Welcome(ui); });
}

double EventOfferIAPPackageTimer::Remaining() const {
    return TimedEvent().GetRemainTimeToStopTheIAPPackage(TimedEvent().Tables().Pack(_productId));
}

void EventOfferIAPPackageTimer::Welcome(IEventOfferIAPPackageUI& ui) {
    ui.SetEventOfferIAPPackageVisual();
    ui.UpdateCurrentEventOfferIAPPackageTime(Remaining());
}

void EventOfferIAPPackageTimer::Tick() {
    if (TimedEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId))
        return PushToAll([time = Remaining()](auto& ui) { ui.UpdateCurrentEventOfferIAPPackageTime(time); });
    CheckAndInitialize();
    // The next of its slot takes over.
    WorldMessenger::Publish(EventOfferScope{}, UpdateTriggeredIAPPackageStateMessage{_productId});
}

}  // namespace Runtime
