/*
 * Carries the player through the seasons of the event: it settles the old one, begins or resumes
 * the next, and keeps the visits to the map and the time away. `CheckAndInitEvent` is the way in;
 * behind it, waiting for tables comes first and the change of season then runs without a pause.
 * The state lives in the shared player data, and `_tables` points to an empty set until
 * `LoadTables` has run for the season. Entering and leaving the map matter to the change, because
 * a season isn't replaced while the player is still in it.
 */
#include "data/operations/event_offer/PlayerEventOfferOperation.h"

#include <cmath>

#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/RemoteConfigManager.h"
#include "core/messages/EventOfferMessages.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"
#include "engine/base/Log.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::DateTime;
using engine::Task;

/// Not any more when the game ended or another player came while a table was loaded.
static bool IsCurrent(const PlayerEventOfferData& data) {
    // Compares addresses, not contents: the data must be the very object that the present player
    // holds. It is asked after waits, before anything is written.
    const auto player = Get<SaveLoadManager>().PlayerData;
    return player && player->EventOffer() == &data;
}

/// A wrong clock may have shown it before its time: until then nobody earns there, and no pack runs out.
static void BeginTimesAt(DateTime start, PlayerEventOfferData& season) {
    // `max` only moves times forward; those already after the start stay as they are.
    season.LastedTimeOnline = std::max(season.LastedTimeOnline, start);
    for (auto& [product, offeredSince] : season.TriggeredIAPPackageMilestone)
        offeredSince = std::max(offeredSince, start);
}

/// All of a season on the map, with the activity that runs beside it.
SeasonShelf PlayerEventOfferOperation::WholeSeason() const {
    return SeasonShelf(_name)
        .Fields(*_data)
        .Fields(*Get<SaveLoadManager>().PlayerData->Segment(), "IntervalActivityEventNonTycoonData")
        .Balances({MoneyType::GoldEventOffer, MoneyType::EventRankCurrency, MoneyType::EventCurrency,
                   MoneyType::EventsOfferPlayCoin, MoneyType::IntervalActivePassEventCoin});
}

// An id above 6, as a newer season might send, is shown as 6, and one below 1 as 1.
static int KnownVisualId(int visualId) { return std::clamp(visualId, 1, 6); }

// Goes by the visual id alone, so the table of a coming season can be named before its ids are
// stored.
static std::string GameTableOf(int visualId) {
    return DataConfigKeys::GetEventOfferMiniGameConfig(
        EventOfferConstant::GetDataIdFitWithVisualId(KnownVisualId(visualId)));
}

// The base class is built first, so it can still read `data` before that is moved into `_data`.
// `_absence` has to read `_data`, since the parameter is empty by then.
PlayerEventOfferOperation::PlayerEventOfferOperation(engine::Ref<PlayerEventOfferData> data,
                                                     engine::Ref<PlayerResourceInventoryData> resourceData,
                                                     engine::Ref<PlayerGeneralRankOperation> generalRankOperation)
    : RankedSeason("event_offer",
                   {.id = data->CurrentEventId,
                    .start = data->EventStartTime,
                    .end = data->EventEndTime,
                    .documentId = data->CurrentDocumentId,
                    .isOwed = data->NotReceivePrevRankRewards,
                    .finalRank = data->PreviousRankOrder,
                    .previousId = data->PreviousSeasonId,
                    .previousDocumentId = data->PreviousDocumentId,
                    .previousValue = data->PreviousValue},
                   std::move(generalRankOperation)),
      _data(std::move(data)),
      _resourceData(std::move(resourceData)),
      _tables(&Get<EventOfferTables>()),
      _absence(_data->LastedTimeOnline) {
    PlayerEventOfferData& d = *_data;
    [](auto&... collections) { (ShopRules::Made(collections), ...); }(
        d.Stalls, d.Managers, d.Renovates, d.IAPBoughtProductIds, d.EventQuests, d.QuestsClaimedRewards, d.Bots,
        d.TutCompleteIds, d.TriggeredIAPPackageMilestone, d.DisablePackIds, d.PreviousBots, d.SlotCanTriggered,
        d.ClaimedUnlockStallsPack, d.BotRankCoinsData);
    d.CurrentVisualId = KnownVisualId(d.CurrentVisualId);
    // A newer game may have begun a season that this one has no tables for.
    if (d.CurrentDataId > 0) d.CurrentDataId = EventOfferConstant::GetDataIdFitWithVisualId(d.CurrentVisualId);
    d.IsInEvent = false;  // every start of the game begins outside
    // Brings the time away up to the present, or to the end of the season if that came first.
    UpdateCurrentOfflineTime();
}

PlayerEventOfferOperation::~PlayerEventOfferOperation() = default;

// ---- From season to season

// One at a time: a second one would take the season that has just begun for the one that was replaced.
Task<bool> PlayerEventOfferOperation::CheckAndInitEvent(int eventId, int dataId, int visualId, DateTime startTime,
                                                        DateTime endTime) {
    // `exchange` sets the flag and returns its old value, so a call during another one returns
    // false at once instead of queueing. False therefore doesn't prove that the calendar is up to
    // date.
    if (std::exchange(_isFollowingSeason, true)) co_return false;
    try {
        const bool hasChanged = co_await FollowSeason(eventId, dataId, visualId, startTime, endTime);
        _isFollowingSeason = false;
        co_return hasChanged;
    } catch (...) {
        // Without this, one failed load would leave the flag set, and every later call would
        // return false.
        _isFollowingSeason = false;
        throw;
    }
}

// True when a season was begun or resumed, false when nothing changed or the change has to wait.
// The old season is settled first, as that reads the current fields, which the later steps
// overwrite.
Task<bool> PlayerEventOfferOperation::FollowSeason(int eventId, int dataId, int visualId, DateTime startTime,
                                                   DateTime endTime) {
    // Decided once, before the stored season changes; the steps below rely on this answer.
    const bool isNew = IsNew(eventId, startTime, endTime);
    // The map still pays into its season. Its clock sends the player home first.
    _isSeasonReplaced = isNew && IsInEvent();
    // Nothing is lost by giving up here: `ExitEvent` clears both conditions, and a later call
    // starts from the top.
    if (MustLeave()) co_return false;
    // For its activity. Nothing waits while the season changes, so that no save holds half of it.
    if (isNew) co_await Get<DataConfigManager>().Load<EventsOfferMiniGameConfig>(GameTableOf(visualId));
    // These are still the old season's tables, because `DataId` changes only further down. They
    // are loaded now so that the mini game's ranks can be paid without waiting.
    if (isNew && _data->PlayCoinRank != 0) co_await LoadTables();
    // A season that the shelf still holds will be taken up again, so its arrival doesn't count as
    // a replacement.
    const bool isReplaced = isNew && !SeasonShelf::Holds(_name, eventId);
    co_await CalculateNotClaimStageAndRankRewards(isReplaced);
    // Asked again because of the waits above: the player may have entered the map meanwhile, or
    // another player's data may have taken the place of this one.
    if ((isNew && IsInEvent()) || !IsCurrent(*_data)) co_return false;
    if (isNew && GetRemainTime() < 0) PayMiniGameRanks();
    // Must come before `ForgetSeason`, which clears the stalls and the play time that are logged.
    // A season that was never played is left out.
    if (isReplaced && _data->TimePlayInSeconds > 0) LogEndOfSeason();

    const Turn turn = FollowCalendar(eventId, startTime, endTime);
    if (turn == Turn::Resumed) {
        BeginTimesAt(startTime, *_data);
        // The rows in use may be those of another data set. Until `LoadTables` runs, everything
        // reads as empty.
        _tables = &Get<EventOfferTables>();
    }
    // Of the three outcomes only a newly begun season goes on from here; a resumed one keeps its
    // own ids and progress.
    if (turn != Turn::Begun) co_return turn != Turn::None;
    _data->CurrentVisualId = KnownVisualId(visualId);
    // The data id follows from the visual id. The `dataId` argument serves only for the warning
    // below.
    _data->CurrentDataId = EventOfferConstant::GetDataIdFitWithVisualId(VisualId());
    if (dataId != DataId())
        engine::log::warning(engine::formatText(
            "[EventOffer] remote data_id={0} does not match visual_id={1}; using paired data_id={2}.", dataId,
            VisualId(), DataId()));
    // Needs the new start and end, so it comes after the calendar has been followed.
    _data->AdaptiveDataId = CalculateAdaptiveDataId();
    // Looks at `DataId` for the segments, so the new id has to be stored already.
    ForgetSeason();
    StartActivityEvent();
    co_return true;
}

// Does nothing without a season, or while one is still running and isn't being replaced. The stage
// table is awaited first, so that the settling itself can run without a pause. The player is
// checked after the wait, since the data may no longer be theirs.
Task<> PlayerEventOfferOperation::CalculateNotClaimStageAndRankRewards(bool isNewEventAppear) {
    if (DataId() < 1 || (GetRemainTime() > 0 && !isNewEventAppear)) co_return;
    co_await Get<DataConfigManager>().Load<EventsOfferStageRewardsConfig>(
        DataConfigKeys::GetEventOfferStageRewardsConfig(DataId()));
    if (IsCurrent(*_data)) CalculateNotClaimRankRewards(isNewEventAppear);
}

void PlayerEventOfferOperation::SetSeasonScore(const engine::BigInt& score) {
    Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::EventRankCurrency, score, false);
}

void PlayerEventOfferOperation::LogEndOfSeason() const {
    Log(FirebaseEvents::EVENT_PERIOD, {{"event_period", double(_data->TimePlayInSeconds)}});
    std::string levels;
    // Stall levels 3, 2, 0, 0 and 0 give "1.3_2.2_3.0_4.0_5.0"; the last pair has no underscore.
    for (int id = 1; id <= 5; ++id) levels += engine::formatText(id < 5 ? "{0}.{1}_" : "{0}.{1}", id, StallLevel(id));
    Log(FirebaseEvents::EVENT_END, {{"machine", levels}});
}

// Clears the progress of the season but none of the fields for the previous one, which an open
// claim still needs. The gold isn't touched here: the empty stalls make `ApplyStartData` set it at
// the first visit.
void PlayerEventOfferOperation::ForgetSeason() {
    PlayerEventOfferData& d = *_data;
    [](auto&... collections) {
        (collections.clear(), ...);
    }(d.Stalls, d.Managers, d.Renovates, d.IAPBoughtProductIds, d.QuestsClaimedRewards, d.EventQuests, d.TutCompleteIds,
      d.TriggeredIAPPackageMilestone, d.DisablePackIds, d.SlotCanTriggered, d.CurrentDocumentId);
    d.CurrentWatchedAdsCurrency = d.CurrentWatchAdsDailyRewards = 0;
    d.CurrentAdsCurrencyLevel = 1;
    // One moment for all three, so no delay or boost from the old season carries over.
    d.WatchedAdsCurrencyEndTime = d.EndBoostAdsTime = d.NextTimeClaimShopDailyReward = ShopRules::Now();
    d.TimePlayInSeconds = 0;
    d.HaveNewstageRewards = false;
    // A late purchase may ask for its table before the map is visited.
    const bool hasSegments = EventOfferConstant::IsDataIdHasSegment(DataId());
    // 0 makes `EventOfferTables::Load` take the packs from the matrix. The remote type is asked
    // only for data sets that have segments.
    d.SegmentType = hasSegments ? Get<RemoteConfigManager>().GetEventSegmentType() : 0;
    ResetAllMiniGameData();
    _tables = &Get<EventOfferTables>();
    // Now and not at the first visit, which gifts may come before.
    for (const MoneyType money :
         {MoneyType::EventCurrency, MoneyType::EventsOfferPlayCoin, MoneyType::EventRankCurrency})
        Get<SaveLoadManager>().PlayerResourceOperation->SetResource(money, 0, false);
}

// The table must be loaded already, which `FollowSeason` does before it changes anything. The old
// activity is cleared even if the new season has none, that is, if its `activityPassId` is 0.
void PlayerEventOfferOperation::StartActivityEvent() const {
    const auto table = Get<DataConfigManager>().GetData<EventsOfferMiniGameConfig>(GameTableOf(VisualId()));
    PlayerIntervalActivityEventOperation& activity = *Get<SaveLoadManager>().PlayerIntervalActivityEventOperation;
    activity.ClearEventData(false);
    if (const int passId = table->GetData().activityPassId)
        activity.TryTriggerEvent(passId, false, _data->EventStartTime);
}

// Rounded to whole days, so a season a little over two days still counts as two: 50 hours are
// about 2.08 days and give 2, while 64 hours are about 2.67 and give 3. Shorter seasons use the
// same set as those of two days.
int PlayerEventOfferOperation::CalculateAdaptiveDataId() const {
    const double days = (_data->EventEndTime - _data->EventStartTime).totalSeconds() / 86400;
    return std::nearbyint(days) <= 2 ? ADAPTIVE_DATA_ID_TWO_DAY_SEASON : 0;
}

int PlayerEventOfferOperation::EventId() const { return _data->CurrentEventId; }
int PlayerEventOfferOperation::VisualId() const { return _data->CurrentVisualId; }
int PlayerEventOfferOperation::DataId() const { return _data->CurrentDataId; }
int PlayerEventOfferOperation::AdaptiveDataId() const { return _data->AdaptiveDataId; }
int PlayerEventOfferOperation::EventSegmentType() const { return _data->SegmentType; }
void PlayerEventOfferOperation::UpdateSegmentType(int segmentType) { _data->SegmentType = segmentType; }
int PlayerEventOfferOperation::GetCurrentActualUserType() const {
    return Get<SaveLoadManager>().PlayerShopOperation->IsPaidUser() ? 1 : 0;
}

// Both ends belong to the season: it can be shown at the very second of its start and of its end.
bool PlayerEventOfferOperation::IsCanShow() const { return GetRemainTimeToStart() <= 0 && GetRemainTime() >= 0; }
bool PlayerEventOfferOperation::IsWaitingNextEvent() const { return GetRemainTimeToStart() > 0; }
double PlayerEventOfferOperation::GetRemainTime() const { return ShopRules::SecondsUntil(_data->EventEndTime); }
double PlayerEventOfferOperation::GetRemainTimeToStart() const {
    return ShopRules::SecondsUntil(_data->EventStartTime);
}
// Whole days since the start, cut towards zero: 36 hours after it give 1. Before the start the
// result is 0 or negative.
int64_t PlayerEventOfferOperation::EventPassedDay() const { return int64_t(-GetRemainTimeToStart() / 86400); }

// ---- On the map

bool PlayerEventOfferOperation::IsInEvent() const { return _data->IsInEvent; }
// Either the season is over or another one waits to replace it. The second reason is set only by
// `FollowSeason` and lasts until `ExitEvent`.
bool PlayerEventOfferOperation::MustLeave() const { return IsInEvent() && (_isSeasonReplaced || !IsCanShow()); }

// The time away is closed before the flag changes and the message goes out, so listeners already
// find it up to date.
void PlayerEventOfferOperation::EnterEvent() {
    UpdateOfflineTimes();
    _data->IsInEvent = true;
    WorldMessenger::Publish(EventOfferScope{}, EnterEventOfferMessage{});
}

void PlayerEventOfferOperation::ExitEvent() {
    UpdateOfflineTimes();
    // Clearing `_isSeasonReplaced` too lets the next `CheckAndInitEvent` get past `MustLeave`.
    _data->IsInEvent = _isSeasonReplaced = false;
    WorldMessenger::Publish(EventOfferScope{}, ExitEventOffMessage{});
}

// Needs the tables, as the start gold comes from them. A visit is the first as long as there are
// no stalls, and this method adds none. The first visit sets the gold to the start amount whatever
// was there; later ones only fill it up. With a start amount of 100, a returning player with 40
// gets 100, and one with 250 keeps it.
bool PlayerEventOfferOperation::ApplyStartData() {
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    const bool isFirstVisit = _data->Stalls.empty();
    if (isFirstVisit || purse.GetResource(MoneyType::GoldEventOffer) < _tables->stalls.startGold)
        purse.SetResource(MoneyType::GoldEventOffer, _tables->stalls.startGold, false);
    if (!isFirstVisit) return false;
    purse.SetResource(MoneyType::EventRankCurrency, 0, false);
    RestartOfflineTime();  // nothing has earned yet
    return true;
}

Task<> PlayerEventOfferOperation::LoadTables() {
    // Keeps the operation alive until the load is done, even if its owner lets go of it meanwhile.
    const engine::Ref<PlayerEventOfferOperation> self(this);
    // A saved segment type may come from a data set that had segments. It is reset before it
    // becomes part of the key for the tables.
    if (!EventOfferConstant::IsDataIdHasSegment(DataId())) UpdateSegmentType(0);
    UseTables(co_await EventOfferTables::Load(DataId(), EventSegmentType()));
}

void PlayerEventOfferOperation::UseTables(engine::Ref<EventOfferTables> tables) { _tables = std::move(tables); }

engine::BigInt PlayerEventOfferOperation::Score() const {
    return _resourceData->GetResource(MoneyType::EventRankCurrency);
}

EventOfferProgress PlayerEventOfferOperation::Progress() const {
    return EventOfferProgress::Of(_tables->stageRewards, AdaptiveDataId(), Score());
}

bool PlayerEventOfferOperation::HaveNewStageRewards() const { return _data->HaveNewstageRewards; }

void PlayerEventOfferOperation::SetHaveNewStageRewards(bool value) {
    _data->HaveNewstageRewards = value;
    WorldMessenger::Publish(EventOfferScope{}, EventOfferHaveNewStageRewardsMessage{});
}

// ---- Time there and away

void PlayerEventOfferOperation::UpdateOfflineTimes() {
    UpdateCurrentOfflineTime();
    Get<SaveLoadManager>().PlayerGeneralOperation->UpdateCurrentOfflineTime();
}

// Time away counts only up to the end of the season: if that was at noon, a return at three still
// counts until noon.
void PlayerEventOfferOperation::UpdateCurrentOfflineTime() {
    _absence.EndAt(std::min(ShopRules::Now(), _data->EventEndTime));
}

void PlayerEventOfferOperation::RestartOfflineTime() { _absence.RestartAt(ShopRules::Now()); }

bool PlayerEventOfferOperation::IsEnoughTimeToShowOffline() const {
    // The table has minutes and the absence seconds, so 5 minutes ask for 300; exactly 300 is
    // enough.
    return GetOfflineTimeInSeconds() >= ShopRules::Table<DefaultConfig>().Data().minOfflineMinutes * 60;
}

void PlayerEventOfferOperation::SetLastOnlineTime(DateTime dateTime) {
    _absence.SeePlayerAt(std::min(dateTime, _data->EventEndTime));
}

int PlayerEventOfferOperation::EventPlayedTime() const { return int(_data->TimePlayInSeconds); }
void PlayerEventOfferOperation::UpdateTimeplay(float seconds) { _data->TimePlayInSeconds += seconds; }

// Acts as if the hours had passed by moving the saved times back: with 3 hours, a timer that had 5
// left has 2. Times that were never set are skipped, or they would turn into real-looking ones.
// The start and end of the season stay.
void PlayerEventOfferOperation::SkipHours(int hours) {
    PlayerEventOfferData& d = *_data;
    for (DateTime* time : {&d.NextTimeClaimShopDailyReward, &d.LastedTimeOnline, &d.TriggeredDiscountTime,
                           &d.EndBoostAdsTime, &d.WatchedAdsCurrencyEndTime, &d.PlayCoinRankStartTime})
        if (*time != DateTime()) *time = ShopRules::After(*time, -3600.0 * hours);
}

// Puts the ids of the current season before the event's own parameters. Events about an old season
// must therefore be logged before the ids change.
void PlayerEventOfferOperation::Log(const char* eventName, const engine::json::Value::Object& parameters) const {
    FirebaseManager::Parameters all{
        {"event_visual_id", VisualId()}, {"event_data_id", DataId()}, {"event_season", EventId()}};
    all.insert(all.end(), parameters.begin(), parameters.end());
    Get<FirebaseManager>().LogEvent(eventName, std::move(all));
}

}  // namespace Runtime
