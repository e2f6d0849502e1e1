/*
 * Runs the world event: it adopts the announced season, settles the one before, and tracks the
 * chosen mode, the time spent and the purchases. CheckAndInitEvent is the entry point and its
 * order matters: tables first, then the settlement of the old season, then the new dates, and only
 * then the reset by BeginSeason. The config getters read tables that LoadTables has to have loaded
 * for the current event type. Purchases live in two places: a list for the season here, and
 * records by event type and season id in the shop document.
 */
#include "data/operations/events/PlayerWorldEventOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/event_offer/EventModeConfig.h"
#include "core/tables/events/RankRewardConfig.h"
#include "core/tables/events/RewardEventWorldConfig.h"
#include "core/tables/events/StallsEventWorldConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/QuestBook.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

bool HasReachedWorldEvents() {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    // Pairs compare by world first, then by stage: (1, 3) is too early, (1, 4) is enough, and (2,
    // 1) passes although its stage is lower.
    return std::pair(world.CurrentWorldId(), world.CurrentStageId()) >= std::pair(1, 4);
}

// Each collection keeps its content if it exists, and only a null one is replaced by an empty one.
template <class... Collections>
void FillMissingOfWorldEvent(Collections&... collections) {
    ((collections = collections ? collections : Collections::make()), ...);
}

// Answers false at each level that may be absent: no entry for the key, an entry whose list is
// null, or a list without this season.
bool HoldsSeason(const engine::Map<int32_t, engine::List<int64_t>>& bought, int32_t key, int64_t season) {
    const engine::List<int64_t>* seasons = bought.find(key);
    return seasons && *seasons && seasons->contains(season);
}

}  // namespace

PlayerWorldEventOperation::PlayerWorldEventOperation(engine::Ref<PlayerWorldEventData> data) : _data(std::move(data)) {
    PlayerWorldEventData& d = *_data;
    // The rest of the class adds to, clears and measures these collections without a null test,
    // and relies on this.
    FillMissingOfWorldEvent(d.Stalls, d.Upgrades, d.EventPlayerQuests, d.EventClaimedRewardWithSavedIds,
                            d.PremiumEventClaimedRewardWithSavedIds, d.BoughtPackageIds, d.Bots,
                            d.EventNotClaimedRewardWithSavedIds, d.PremiumEventNotClaimedRewardWithSavedIds);
}

PlayerWorldEventOperation::~PlayerWorldEventOperation() = default;

EventId PlayerWorldEventOperation::EventId() const { return _data->EventType(); }

// ---- Tables

engine::Task<> PlayerWorldEventOperation::LoadTables() const {
    // The first three tables are named after the event type, so a change of type needs another
    // load before the config getters are used. The rank rewards are one table for all types.
    DataConfigManager& tables = Get<DataConfigManager>();
    co_await tables.Load<EventModeConfig>(DataConfigKeys::GetEventWorldMode(EventId()));
    co_await tables.Load<StallsEventWorldConfig>(DataConfigKeys::GetEventWorldStalls(EventId()));
    co_await tables.Load<RewardEventWorldConfig>(DataConfigKeys::GetEventWorldRewards(EventId()));
    co_await tables.Load<RankRewardConfig>();
}

const EventModeConfigItem& PlayerWorldEventOperation::ModeConfig() const {
    return Get<DataConfigManager>().GetData<EventModeConfig>(DataConfigKeys::GetEventWorldMode(EventId()))->Data();
}

const StallsEventWorldConfig& PlayerWorldEventOperation::StallsConfig() const {
    return *Get<DataConfigManager>().GetData<StallsEventWorldConfig>(DataConfigKeys::GetEventWorldStalls(EventId()));
}

const std::vector<RewardEventWorldQuestConfigItem>& PlayerWorldEventOperation::QuestsConfig(EventMode mode) const {
    const std::string name = DataConfigKeys::GetEventWorldRewards(EventId());
    return Get<DataConfigManager>().GetData<RewardEventWorldConfig>(name)->GetData(mode);
}

// ---- The season

engine::Task<bool> PlayerWorldEventOperation::CheckAndInitEvent(int eventId, engine::DateTime start,
                                                                engine::DateTime end) {
    co_await LoadTables();
    CalculateStars();
    // Decided while the document still holds the old id, since BeginSeason overwrites it.
    const bool isNew = eventId != 0 && eventId != CurrentId();
    // Must come before BeginSeason, which clears the premium claims and the selected mode. When
    // season 13 follows 12, this settles 12 first.
    CalculateNotClaimQuestAndRankRewards(isNew);
    // Placed after the settlement, so a season that ended with no successor is still settled.
    if (eventId == 0) co_return false;

    // Compared before the two assignments below, after which the dates would always be equal.
    const bool hasMoved = start != _data->EventStartTime || end != _data->EventEndTime;
    _data->EventStartTime = start;
    _data->EventEndTime = end;
    if (isNew) BeginSeason(eventId);
    // A running season with ten bots or fewer gets a new list too; from eleven on the bots are
    // kept.
    if (isNew || _data->Bots.size() <= 10) {
        const auto bots =
            co_await PlayerEasterEggEventOperation::GenerateBots(EventId());  // all races find rivals alike
        _data->Bots.items() = bots;
    }
    // True only when the running season got other dates. A new season answers false, even though
    // its dates changed as well.
    co_return hasMoved && !isNew;
}

void PlayerWorldEventOperation::BeginSeason(int eventId) {
    PlayerWorldEventData& d = *_data;
    d.CurrentEventId = eventId;
    Quests().Clear();
    _isInitedQuest = false;
    d.PremiumEventClaimedRewardWithSavedIds.clear();
    d.BoughtPackageIds.clear();
    SetStageId(CurrentWorldId(), 1, true);
    d.PlayerTotalStallLevel = 0;
    // An empty time makes the next GetTimeLastInEvent() start the clock, unless SetMode has set it
    // before.
    d.TimeStartEnterEvent = {};
    d.IsInEvent = d.IntroduceRank = false;
    // Stands for not finished. FinishedEvent() later stores the seconds spent.
    d.TimeSpendToFinished = -1;
    d.SelectedEventMode = int32_t(EventMode::None);
    // The random number splits the players of one region among several ranking names. It is drawn
    // once per season and stored, so the name stays the same while the season lasts.
    d.RankingServerName =
        Get<RemoteConfigManager>().GetRegionCode() + "-" + std::to_string(engine::Random::range(10, 100));
}

void PlayerWorldEventOperation::CalculateNotClaimQuestAndRankRewards(bool isNewEventAppear) {
    // Goes on only if a new season arrives or the stored one has run out, and only once per
    // season. If 12 has ended, the first call stores 12 as the previous id, and later calls stop
    // here until the current id changes. The 0 makes IsFinished look at the time alone.
    if ((!isNewEventAppear && !IsFinished(0)) || _data->PreviousEventId == CurrentId()) return;
    _data->PreviousEventId = CurrentId();
    // Kept apart because BeginSeason sets the selected mode back to None.
    _data->PreviousEventMode = _data->SelectedEventMode;
    SettleQuests();
    SettlePlace();
    // Saved at once, so that the mark of the settled season and the results of the settlement
    // reach the save together.
    Get<SaveLoadManager>().Save();
}

// The flag waives only the stage requirement; the dates are checked either way.
bool PlayerWorldEventOperation::IsCanShow(bool ignoreStageCondition) const {
    return (ignoreStageCondition || HasReachedWorldEvents()) && IsCanShow(_data->EventStartTime, _data->EventEndTime);
}

bool PlayerWorldEventOperation::IsCanShow(engine::DateTime start, engine::DateTime end) {
    const engine::DateTime now = Get<TimeManager>().Now();
    // Both ends count as inside. IsFinished agrees: at the exact end 0 seconds remain, which isn't
    // below 0.
    return start <= now && now <= end;
}

bool PlayerWorldEventOperation::IsWaitingNextEvent() const {
    return HasReachedWorldEvents() && GetRemainTimeToStart() > 0;
}

bool PlayerWorldEventOperation::IsFinished(int eventId) const {
    // An id other than the current one counts as finished whatever the clock says. 0 means the
    // current season.
    return (eventId != 0 && eventId != CurrentId()) || GetRemainTime() < 0;
}

double PlayerWorldEventOperation::GetRemainTime() const {
    // Turns negative after the end, which IsFinished relies on.
    return (_data->EventEndTime - Get<TimeManager>().Now()).totalSeconds();
}

double PlayerWorldEventOperation::GetRemainTimeToStart() const {
    return (StartTime() - Get<TimeManager>().Now()).totalSeconds();
}

engine::DateTime PlayerWorldEventOperation::StartTime() const { return _data->EventStartTime; }
int64_t PlayerWorldEventOperation::CurrentId() const { return _data->CurrentEventId; }

// ---- Taking part

EventMode PlayerWorldEventOperation::CurrentEventMode() const { return EventMode(_data->SelectedEventMode); }
bool PlayerWorldEventOperation::IsInEventData() const { return _data->IsInEvent; }

void PlayerWorldEventOperation::SetMode(EventMode mode) {
    _data->SelectedEventMode = int32_t(mode);
    // Starts the clock that GetTimeLastInEvent() measures from, so choosing a mode again starts it
    // anew.
    _data->TimeStartEnterEvent = Get<TimeManager>().Now();
    Get<SaveLoadManager>().PlayerGeneralOperation->RestartOfflineTime(true);
    Get<FirebaseManager>().LogEvent(FirebaseEvents::SELECT_EVENT_MODE,
                                    {{"mode", std::string(engine::enumName(mode))},
                                     {"event_type", std::string(engine::enumName(EventId()))},
                                     {"event_id", CurrentId()}});
    WorldMessenger::Publish(EventScope{}, UpdatedCurrentWorldEventMessage{});
}

void PlayerWorldEventOperation::EnterEvent() {
    // The time is brought up to date before the flag turns. ExitEvent keeps the same order with
    // the time outside the event.
    Get<SaveLoadManager>().PlayerGeneralOperation->UpdateCurrentOfflineTimeWorldEvent();
    _data->IsInEvent = true;
}

void PlayerWorldEventOperation::ExitEvent() {
    Get<SaveLoadManager>().PlayerGeneralOperation->UpdateCurrentOfflineTime();
    _data->IsInEvent = false;
}

double PlayerWorldEventOperation::GetTimeLastInEvent() {
    const engine::DateTime now = Get<TimeManager>().Now();
    // No start is known yet, so it begins now and the answer is about 0. The save keeps that start
    // across a restart.
    if (_data->TimeStartEnterEvent == engine::DateTime()) {
        _data->TimeStartEnterEvent = now;
        Get<SaveLoadManager>().Save();
    }
    return (now - _data->TimeStartEnterEvent).totalSeconds();
}

// The cast drops the fraction: 90.7 seconds are stored as 90.
void PlayerWorldEventOperation::FinishedEvent() { _data->TimeSpendToFinished = int64_t(GetTimeLastInEvent()); }

// ---- Purchases

void PlayerWorldEventOperation::BoughtIAPPackage(IAPProductId productId) {
    _data->BoughtPackageIds.add(int32_t(productId));
    // The pass is also recorded in the shop document, because IsUnlockedBattlePass() reads it
    // there and not from the list above, which BeginSeason clears.
    if (productId == ModeConfig().battlePassProductId)
        Get<SaveLoadManager>().PlayerShopOperation->BoughtBattlePassWorldEvent(EventId(), CurrentId());
    WorldMessenger::Publish(ShopScope{}, BoughtWorldEventIAPMessage{productId});
}

bool PlayerWorldEventOperation::IsBoughtIAPPackage(IAPProductId productId) const {
    return _data->BoughtPackageIds.contains(int32_t(productId));
}

bool PlayerWorldEventOperation::IsUnlockedBattlePass() const {
    const auto shop = Get<SaveLoadManager>().PlayerData->Shop();
    // The season id is part of the record, so a pass of an earlier season of the same type doesn't
    // unlock this one.
    return HoldsSeason(shop->WorldEventBattlePassBought, int32_t(EventId()), CurrentId());
}

bool PlayerWorldEventOperation::IsEnableBoostProfit(NormalProductId productId) const {
    // One level deeper than the pass: event type, then product, then seasons. The outer entry may
    // be missing or hold a null map, so both are tested before HoldsSeason looks inside.
    const auto* boosts =
        Get<SaveLoadManager>().PlayerData->Shop()->WorldEventBoostProfitBought.find(int32_t(EventId()));
    return boosts && *boosts && HoldsSeason(*boosts, int32_t(productId), CurrentId());
}

}  // namespace Runtime
