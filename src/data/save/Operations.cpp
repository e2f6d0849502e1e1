/*
 * Builds the operations that work on a loaded player's documents and brings the player's events in
 * line with the current seasons. InitOperations fills the operation slots in order of dependency
 * and restores the former ones if a constructor throws. The lookups in the middle lead from an
 * event id or rush type to its slot. The loading methods take seasons from RemoteConfigManager,
 * hand them to the operations and save when one of them reports a change. They use the slots
 * without testing them, so InitOperations has to come first.
 */
#include "data/save/SaveLoadManager.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerLocalTestOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerEventRushShopOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/features/PlayerLifeTimeBattlePassOperation.h"
#include "data/operations/features/PlayerOnboardEventOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"

namespace Runtime {
namespace {

using engine::Task;

/// Puts the player before back unless all of the next one was built.
struct WayBack {
    // One step for each slot that was touched. An empty list makes the destructor do nothing,
    // which is how success is marked.
    std::vector<std::function<void()>> steps;
    ~WayBack() {
        // Each step restores a different slot, so their order makes no difference.
        for (const auto& step : steps) step();
    }
};

/// The seasons that a new player has to himself.
RemoteConfigManager::Seasons onboardSeasons(const SaveLoadManager& manager, EventId eventId) {
    // An event without onboarding data gives an empty list, so callers can pass the result on
    // without a test.
    const auto seasons = manager.PlayerOnboardEventOperation->GetOnboardEventData(eventId);
    return seasons ? seasons.items() : RemoteConfigManager::Seasons();
}

}  // namespace

// The order counts: operations take others that were built before, and fill what their documents lack.
void SaveLoadManager::InitOperations() {
    // The namespace is needed because the member PlayerData hides the type of the same name.
    const engine::Ref<Runtime::PlayerData> data = PlayerData;
    WayBack wayBack;
    // The slot decides the type to build, so a call lists only constructor arguments. Slots among
    // the arguments are read at the time of the call, so one that was built above passes the new
    // operation.
    const auto build = [&]<class Operation>(engine::Ref<Operation>& operation, const auto&... arguments) {
        // The former operation is also kept in _replaced, which holds a reference to it after its
        // slot has changed. On a first load the slot is empty and nothing is kept.
        if (operation) _replaced.emplace_back(operation);
        // Recorded before the constructor runs. The slot is captured by reference and its former
        // content by value, so the step can write the old operation back later; after a failed
        // first load that means an empty slot.
        wayBack.steps.emplace_back([&operation, before = operation] { operation = before; });
        // The slot changes only once the constructor has returned; if it throws, the slot still
        // holds the former operation.
        operation = engine::make<Operation>(arguments...);
    };
    build(PlayerAuthOperation, data->Auth());
    build(PlayerCostumeOperation, data->Resource(), data->World());
    build(PlayerPetOperation, data->Resource(), data->World());
    build(PlayerShopOperation, data->Shop(), data->World());
    build(PlayerLootingOperation, data->Looting(), data->World(), data->Resource());
    // Takes the four operations built just above. If it came earlier, it would receive those of
    // the player before, or empty references.
    build(PlayerResourceOperation, data->Resource(), PlayerCostumeOperation, PlayerPetOperation, PlayerShopOperation,
          PlayerLootingOperation);
    // Has to stand before PlayerTrackingOperation, which takes it.
    build(PlayerWorldOperation, data->World(), data->Resource(), data->Looting());
    build(PlayerVaultOperation, data->World());
    build(PlayerSurvivalFamilyOperation, data->Resource(), PlayerResourceOperation);
    build(PlayerGeneralOperation, data->General(), data->Shop());
    build(PlayerHelperOperation, data->General(), data->World());
    // Several operations further down take this one, among them the daily rewards, the tournament
    // and the VIP operation, so it can't move below them.
    build(PlayerTrackingOperation, data->General(), data->EventOffer(), PlayerWorldOperation);
    // The tournament, the event offer and the rush events take this one, so it comes before them.
    build(PlayerGeneralRankOperation, data->MiniGame());
    // PlayerSettingsOperation isn't built in this method; whatever its slot holds now is passed
    // on.
    build(PlayerPVPArenaOperation, data->PVPArena(), PlayerSettingsOperation);
    build(PlayerDailyRewardsOperation, data->DailyRewards(), PlayerTrackingOperation);
    build(PlayerOnboardQuestOperation, data->Segment(), data->Looting());
    build(PlayerOnboardEventOperation, data->Segment(), data->World());
    build(PlayerIntervalActivityEventOperation, data->Segment(), data->World(), PlayerTrackingOperation);
    build(PlayerIntervalTournamentEventOperation, data->Segment(), PlayerGeneralRankOperation, PlayerTrackingOperation,
          data->World());
    build(PlayerLifeTimeAchievementOperation, data->Segment(), PlayerResourceOperation, PlayerTrackingOperation);
    build(PlayerLifeTimeBattlePassOperation, data->Segment(), data->World(), data->Looting(), data->Resource(),
          PlayerShopOperation, PlayerLootingOperation);
    build(PlayerVipOperation, data->Segment(), PlayerResourceOperation, PlayerTrackingOperation);
    build(PlayerEventOfferOperation, data->EventOffer(), data->Resource(), PlayerGeneralRankOperation);
    build(PlayerBoatBreakerEventOperation, data->MiniGame(), data->World(), PlayerGeneralRankOperation);
    build(PlayerSlotMachineEventOperation, data->MiniGame(), data->World(), PlayerGeneralRankOperation);
    build(PlayerEasterEggEventOperation, data->MiniGame(), data->World(), PlayerGeneralRankOperation);
    build(PlayerSpecialOfferEventOperation, data->MiniGame());
    build(PlayerZombieHuntEventOperation, data->MiniGame(), data->World(), PlayerGeneralRankOperation);
    build(PlayerReturnRewardOperation, data->DailyRewards());
    build(PlayerEventRushShopOperation, data->MiniGame());
    build(PlayerStarRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    build(PlayerFeedPetRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    build(PlayerLootingRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    build(PlayerTacticalRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    build(PlayerWinArenaRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    build(PlayerEventCurrencyRushEventOperation, data->MiniGame(), PlayerGeneralRankOperation);
    // Everything was built, so the way back is dropped. A build added below this line would no
    // longer be undone on failure.
    wayBack.steps.clear();
}

// Searches by the type that each operation reports and gives an empty reference when none matches.
// The operations are used without a test, so their slots must be filled.
engine::Ref<PlayerEventRushOperation> SaveLoadManager::GetRushOperation(RushEventType rushEventType) const {
    for (const auto& operation : GetAllRushOperation())
        if (operation->RushEventType() == rushEventType) return operation;
    return {};
}

// An id without a mini game operation, such as EventOffer or WeeklyTournament, gives an empty
// reference, which callers have to test for.
engine::Ref<IPlayerMiniGameEventOperation> SaveLoadManager::GetMiniGameEventOperation(EventId eventId) const {
    switch (eventId) {
        case EventId::BoatBreaker:
            return PlayerBoatBreakerEventOperation;
        case EventId::EasterEgg:
            return PlayerEasterEggEventOperation;
        case EventId::SlotMachine:
            return PlayerSlotMachineEventOperation;
        case EventId::SpecialOffer:
            return PlayerSpecialOfferEventOperation;
        case EventId::ZombieHunt:
            return PlayerZombieHuntEventOperation;
        default:
            return {};
    }
}

// Leaves out SpecialOffer and ZombieHunt, although GetMiniGameEventOperation finds both.
std::vector<engine::Ref<IPlayerMiniGameEventOperation>> SaveLoadManager::GetAllNormalMiniGameEventOperation() const {
    return {PlayerBoatBreakerEventOperation, PlayerSlotMachineEventOperation, PlayerEasterEggEventOperation};
}

// GetRushOperation finds only what is listed here. A new rush event therefore needs a place in
// this list, a build in InitOperations and its type in the loop of LoadEvents.
std::vector<engine::Ref<PlayerEventRushOperation>> SaveLoadManager::GetAllRushOperation() const {
    return {PlayerWinArenaRushEventOperation, PlayerLootingRushEventOperation, PlayerTacticalRushEventOperation,
            PlayerFeedPetRushEventOperation,  PlayerStarRushEventOperation,    PlayerEventCurrencyRushEventOperation};
}

bool SaveLoadManager::IsCanShow(EventId eventId, int visualId) const {
    // The event offer isn't among the mini games, so the lookup below would find nothing for it.
    if (eventId == EventId::EventOffer)
        return PlayerEventOfferOperation->IsCanShow() && PlayerEventOfferOperation->VisualId() == visualId;
    // Has to come before the lookup, which would find an operation for this id.
    if (eventId == EventId::SpecialOffer) return false;
    const engine::Ref<IPlayerMiniGameEventOperation> event = GetMiniGameEventOperation(eventId);
    // An unknown event ends at the first test. An event that can be shown with visual 3 still
    // answers false when asked about visual 2.
    return event && event->IsCanShow() && event->VisualId() == visualId;
}

Task<> SaveLoadManager::LoadEventsOffer() {
    // The player's onboarding seasons go into the choice, so two players may get different seasons
    // at the same time.
    const EventTriggerData season =
        Get<RemoteConfigManager>().GetCurrentEventOfferSeason(onboardSeasons(*this, EventId::EventOffer));
    if (co_await PlayerEventOfferOperation->CheckAndInitEvent(season.Id, season.DataId, season.VisualId,
                                                              season.StartTime, season.EndTime))
        Save(false, false);
}

Task<> SaveLoadManager::LoadEvents() {
    const RemoteConfigManager& remote = Get<RemoteConfigManager>();
    // The four events name their methods differently but take the same five values, so a member
    // pointer lets one helper serve them all. It only returns what the method gives; the waiting
    // is done at the calls.
    const auto check = [](auto& operation, auto checkAndInit, EventTriggerData season) {
        return ((*operation).*checkAndInit)(season.Id, season.DataId, season.VisualId, season.StartTime,
                                            season.EndTime);
    };
    bool shouldSave = co_await check(PlayerBoatBreakerEventOperation,
                                     &Runtime::PlayerBoatBreakerEventOperation::CheckAndInitBoatBreakerEvent,
                                     remote.GetBoatBreakerEventTriggerData());
    // The operator evaluates its right side even when shouldSave is already true. A logical or
    // would skip the remaining events after the first change.
    shouldSave |= co_await check(PlayerSlotMachineEventOperation,
                                 &Runtime::PlayerSlotMachineEventOperation::CheckAndInitSlotMachineEvent,
                                 remote.GetSlotMachineEventTriggerData());
    shouldSave |= co_await check(PlayerEasterEggEventOperation,
                                 &Runtime::PlayerEasterEggEventOperation::CheckAndInitEasterEggEvent,
                                 remote.GetEasterEggEventTriggerData());
    shouldSave |= co_await check(PlayerSpecialOfferEventOperation,
                                 &Runtime::PlayerSpecialOfferEventOperation::CheckAndInitSpecialOfferEvent,
                                 remote.GetSpecialOfferEventTriggerData());
    // LoadEventRush uses the operation it is given without a test, so each type listed here needs
    // an operation in GetAllRushOperation.
    for (const RushEventType type : {RushEventType::Tactical, RushEventType::FeedPet, RushEventType::Star,
                                     RushEventType::WinArena, RushEventType::Looting, RushEventType::EventCurrency})
        shouldSave |= LoadEventRush(GetRushOperation(type));
    shouldSave |= LoadZombieHuntEvent();
    shouldSave |= LoadTournamentEvent();
    // One save covers the changes of all the events above; when none reports a change, nothing is
    // saved.
    if (shouldSave) Save(false, false);
}

// Rush seasons come as a PvpSeason, and only the id and the times are handed on, without a data or
// visual id.
bool SaveLoadManager::LoadEventRush(engine::Ref<PlayerEventRushOperation> rushOperation) {
    const PvpSeason season = Get<RemoteConfigManager>().GetCurrentRushEventSeason(rushOperation->RushEventType());
    return rushOperation->CheckAndInitEvent(season.SeasonId, season.StartTime, season.EndTime);
}

// Unlike the other mini games, this one also considers the onboarding seasons, and its operation
// takes no data or visual id.
bool SaveLoadManager::LoadZombieHuntEvent() {
    const EventTriggerData season =
        Get<RemoteConfigManager>().GetZombieHuntEventTriggerData(onboardSeasons(*this, EventId::ZombieHunt));
    return PlayerZombieHuntEventOperation->CheckAndInitZombieHuntEvent(season.Id, season.StartTime, season.EndTime);
}

// The onboarding seasons of the tournament are filed under WeeklyTournament.
bool SaveLoadManager::LoadTournamentEvent() {
    const EventTriggerData season =
        Get<RemoteConfigManager>().GetTournamentEventTriggerData(onboardSeasons(*this, EventId::WeeklyTournament));
    return PlayerIntervalTournamentEventOperation->CheckAndInitIntervalTournament(season.Id, season.StartTime,
                                                                                  season.EndTime);
}

}  // namespace Runtime
