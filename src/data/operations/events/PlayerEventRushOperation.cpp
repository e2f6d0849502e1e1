/*
 * Runs one type of timed rush: its season, quests, bought packs and leaderboard, all kept in one
 * saved record per type. CheckAndInitEvent follows the calendar, chooses the config variant and
 * clears old progress, after which InitQuests sets up the quests of that variant. Quest progress
 * then serves both the quest rewards and the score that LoadRanks puts on the board. When a rush
 * ends, its variant and final rank are kept apart from those of the next, so ClaimRankRewards can
 * still pay from the right table. Claims are recorded before anything is granted.
 */
#include "data/operations/events/PlayerEventRushOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "core/types/Features.h"
#include "core/util/EventExtensions.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/Enum.h"

namespace Runtime {

using engine::DateTime;
using engine::Ref;
using engine::Task;

namespace {

/// What the quests of a rush need. Rushes may open before it does.
UnlockFeatureType FeatureOf(RushEventType type) {
    switch (type) {
        case RushEventType::Tactical:
            return UnlockFeatureType::Tactical;
        case RushEventType::Looting:
            return UnlockFeatureType::Looting;
        case RushEventType::WinArena:
            return UnlockFeatureType::Arena;
        case RushEventType::FeedPet:
            return UnlockFeatureType::BattlePet;
        case RushEventType::EventCurrency:
            return UnlockFeatureType::EventOffer;
        case RushEventType::Star:
            break;
    }
    // Star rushes need no feature.
    return UnlockFeatureType::None;
}

// Creates whatever parts of the record are absent and leaves the rest alone, so the constructor
// can call it twice and get the same record.
Ref<PlayerEventRushItemData> RecordOf(RushEventType type, PlayerMiniGameData& data) {
    if (!data.RushEvents) data.RushEvents = decltype(data.RushEvents)::make();
    // A reference into the map, so that a newly made record is stored there and not just held
    // locally.
    Ref<PlayerEventRushItemData>& item = data.RushEvents[int(type)];
    if (!item) item = engine::make<PlayerEventRushItemData>();
    if (!item->EventQuests) item->EventQuests = QuestBook::Records::make();
    for (engine::List<int32_t>* list : {&item->ClaimedQuestRewards, &item->IAPBoughtProductIds})
        if (!*list) *list = engine::List<int32_t>::make();
    return item;
}

// The owed flag and final rank belong to the rush that has ended; the rank in the running one is
// CachedRankOrder, which isn't passed on.
RankedSeasonFields SeasonOf(PlayerEventRushItemData& d) {
    return {.id = d.CurrentEventId,
            .start = d.StartTime,
            .end = d.EndTime,
            .documentId = d.CurrentDocumentId,
            .isOwed = d.NotReceivePrevRankRewards,
            .finalRank = d.RankOrder,
            .previousId = d.PreviousSeasonId,
            .previousDocumentId = d.PreviousDocumentId,
            .previousValue = d.PreviousValue};
}

// The source id travels as text and means something different for each source: a quest id, the
// rush type or a rank reward id.
ResourceRows GrantForRush(const ResourceRows& rewards, ResourceEarnSourceType source, int sourceId) {
    return Get<SaveLoadManager>().PlayerResourceOperation->AddResources(rewards, source, std::to_string(sourceId));
}

}  // namespace

// The base is built first, so it reads the record through the data parameter, which is moved into
// _data only afterwards. _item then goes through _data, so _data must stay declared before it.
PlayerEventRushOperation::PlayerEventRushOperation(Runtime::RushEventType type, Ref<PlayerMiniGameData> data,
                                                   Ref<PlayerGeneralRankOperation> generalRankOperation)
    : RankedSeason(std::string(engine::enumName(type)) + " rush", SeasonOf(*RecordOf(type, *data)),
                   std::move(generalRankOperation)),
      _type(type),
      _data(std::move(data)),
      _item(RecordOf(type, *_data)) {}

PlayerEventRushOperation::~PlayerEventRushOperation() = default;

const RushEventConfigItem& PlayerEventRushOperation::Row() const {
    return Get<DataConfigManager>().GetData<RushEventConfig>()->GetItem(_type);
}

// An unknown id falls back to the first variant, and a table without variants gives an empty row,
// so callers needn't test the result.
const RushEventAdaptiveDataConfigItem& PlayerEventRushOperation::GetCurrentAdaptiveDataConfig(
    int adaptiveDataId) const {
    const auto& variants = Row().adaptiveDataItems;
    for (const RushEventAdaptiveDataConfigItem& variant : variants)
        if (int(variant.adaptiveDataId) == adaptiveDataId) return variant;
    return variants.empty() ? EmptyRow<RushEventAdaptiveDataConfigItem>() : variants.front();
}

// ---- The season

int64_t PlayerEventRushOperation::CurrentSeasonId() const { return _item->CurrentEventId; }

// The first second counts as open and the last as closed: zero left to the start passes, zero left
// to the end doesn't.
bool PlayerEventRushOperation::IsCanShow() const {
    return GetRemainTimeToStart() <= 0 && GetRemainTime() > 0 &&
           Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(FeatureOf(_type));
}

double PlayerEventRushOperation::GetRemainTime() const {
    return (_item->EndTime - Get<TimeManager>().Now()).totalSeconds();
}

double PlayerEventRushOperation::GetRemainTimeToStart() const {
    return (_item->StartTime - Get<TimeManager>().Now()).totalSeconds();
}

// True means that the quests changed or must be set up again: a rush began, resumed, or took on
// the mini event variant. The calendar is followed even for id 0, before the early return.
bool PlayerEventRushOperation::CheckAndInitEvent(int64_t eventId, DateTime startTime, DateTime endTime) {
    const Turn turn = FollowCalendar(eventId, startTime, endTime);
    if (eventId == 0) return false;
    if (turn == Turn::None && !IsWaitingNextEvent()) return AdoptMiniEvent();
    // While a rush is still awaited the variant is chosen again at each check, since a mini event
    // may appear in the meantime. Once it runs, only AdoptMiniEvent changes it.
    if (turn == Turn::Begun || IsWaitingNextEvent()) _item->AdaptiveDataId = CalculateAdaptiveDataId();
    if (turn == Turn::None || turn == Turn::Moved) return false;
    // Lets the next InitQuests run without force.
    _isInitedQuest = false;
    // A resumed rush keeps its progress, claims and bought packs; what follows is for a new one
    // only.
    if (turn == Turn::Resumed) return true;
    Quests().Clear();
    _item->ClaimedCompleteRewards = false;
    _item->IAPBoughtProductIds.clear();
    return true;
}

SeasonShelf PlayerEventRushOperation::WholeSeason() const { return SeasonShelf(_name).Fields(*_item); }

// Rank rewards of the ended rush are looked up by this variant later, so it must be saved before
// CheckAndInitEvent chooses the next one.
void PlayerEventRushOperation::KeepEndedSeason() { _item->PreviousAdaptiveDataId = _item->AdaptiveDataId; }

void PlayerEventRushOperation::AnnounceOwed() const {
    WorldMessenger::Publish(EventRushScope{}, UpdatedEventRushRankRewardsMessage{});
}

// When both began while the device slept, the rush may have been found first.
bool PlayerEventRushOperation::AdoptMiniEvent() {
    const int variant = CalculateAdaptiveDataId();
    // Untouched means no reward claimed and no quest with progress; a missing record counts as
    // untouched.
    const bool isUntouched =
        _item->ClaimedQuestRewards.empty() && std::ranges::all_of(_item->EventQuests, [](const auto& quest) {
            return !quest.second || quest.second->CurrentValue == 0;
        });
    // The variant may only go up, from the default to the one for mini events, which relies on the
    // order of the enum values. A rush that was touched keeps its quests, so no progress is lost.
    if (variant <= _item->AdaptiveDataId || !IsCanShow() || !isUntouched) return false;
    _item->AdaptiveDataId = variant;
    Quests().Clear();
    // The variant has to be set by now, as InitQuests reads it to pick the configs. Force is
    // needed because the quests may already have been set up for the old one.
    engine::run(InitQuests(true));
    return true;
}

// A rush that lies well within a mini event asks for more and pays more.
int PlayerEventRushOperation::CalculateAdaptiveDataId() const {
    const auto holdsRush = [this](int64_t seasonId, DateTime start, DateTime end) {
        // The mini event must start no later than the rush and end more than a day after it. For a
        // rush that ends Monday noon, an end on Tuesday noon isn't enough, but a second later is.
        return seasonId != 0 && start <= _item->StartTime && (end - _item->EndTime).totalSeconds() > 24 * 3600;
    };
    const PlayerMiniGameData& d = *_data;
    const bool isWithin = holdsRush(d.BoatBreakerEventId, d.BoatBreakerEventStartTime, d.BoatBreakerEventEndTime) ||
                          holdsRush(d.EasterEggEventId, d.EasterEggEventStartTime, d.EasterEggEventEndTime) ||
                          holdsRush(d.SlotMachineEventId, d.SlotMachineEventStartTime, d.SlotMachineEventEndTime);
    return int(isWithin ? AdaptiveDataIdEnum::ForMiniEvent : AdaptiveDataIdEnum::Default);
}

// ---- Quests

QuestBook PlayerEventRushOperation::Quests() const {
    return {RushEventTypeExtensions::GetQuestGroupType(_type), _item->EventQuests, _item->ClaimedQuestRewards};
}

Task<> PlayerEventRushOperation::InitQuests(bool force) {
    // When the rush can't be shown the flag stays unset, so a later call tries again.
    if (!IsCanShow() || (_isInitedQuest && !force)) return {};
    _isInitedQuest = true;
    // Removes the quests of the old variant before those of the new one are set up.
    if (force) Get<QuestManager>().ClearQuestsInGroup(Quests().Group());
    Quests().SetUp(GetQuestConfigs());
    return {};
}

const std::vector<QuestConfigItem>& PlayerEventRushOperation::GetQuestConfigs() const {
    return GetCurrentAdaptiveDataConfig(_item->AdaptiveDataId).questItems;
}

const ResourceRows& PlayerEventRushOperation::GetCompletedRewards() const {
    return GetCurrentAdaptiveDataConfig(_item->AdaptiveDataId).rewards;
}

// A missing record counts towards the total but never as done, so with 5 records and one missing
// the best result is 4 of 5.
std::pair<int, int> PlayerEventRushOperation::QuestsDone() const {
    int done = 0;
    for (const auto& [id, record] : _item->EventQuests) done += record && !record->CanClaimed.empty();
    return {done, int(_item->EventQuests.size())};
}

bool PlayerEventRushOperation::IsClaimedCompletedRewards() const { return _item->ClaimedCompleteRewards; }

bool PlayerEventRushOperation::CanClaimCompleteRewards() const {
    const auto [done, total] = QuestsDone();
    // Before the quests are set up, zero of zero would pass as complete, hence the test on the
    // total.
    return !_item->ClaimedCompleteRewards && total > 0 && done == total;
}

// The season id is the caller's, so a claim made for a rush that no longer runs gives nothing.
PlayerEventRushOperation::Granted PlayerEventRushOperation::ClaimQuest(int64_t seasonId, const QuestConfigItem& quest) {
    if (!Runs(seasonId) || !Quests().CanClaim(quest)) return {};
    Quests().Claim(quest, 0);
    return GrantForRush(quest.DefaultLevel().rewards, ResourceEarnSourceType::RushQuests, quest.questId);
}

PlayerEventRushOperation::Granted PlayerEventRushOperation::ClaimCompletedRewards(int64_t seasonId) {
    if (!Runs(seasonId) || !CanClaimCompleteRewards()) return {};
    // Set before the grant, so that a second call is turned down by CanClaimCompleteRewards.
    _item->ClaimedCompleteRewards = true;
    Quests().AnnounceAll();
    return GrantForRush(GetCompletedRewards(), ResourceEarnSourceType::RushComplete, int(_type));
}

// ---- Packs

void PlayerEventRushOperation::AddBoughtTime(IAPProductId productId) {
    // One entry per purchase, repeats included, because GetCurrentBoughtTime counts them: 7, 9, 7
    // means that product 7 was bought twice.
    _item->IAPBoughtProductIds.add(int32_t(productId));
}

int PlayerEventRushOperation::GetCurrentBoughtTime(IAPProductId productId) const {
    return int(std::ranges::count(_item->IAPBoughtProductIds.items(), int32_t(productId)));
}

// ---- The leaderboard

RankBoard PlayerEventRushOperation::Board() const { return BoardOf(_item->CurrentEventId); }
const std::string& PlayerEventRushOperation::CurrentDocumentId() const { return _item->CurrentDocumentId; }
// As of the last ranking by LoadRanks; reading it refreshes nothing.
int PlayerEventRushOperation::CachedRankOrder() const { return _item->CachedRankOrder; }
RankRows PlayerEventRushOperation::RankMembers() const { return _item->CacheRankMembers; }

// Takes the first record it finds as the score, which relies on the quests of a rush all counting
// the same thing. Without records the score is 0.
engine::BigInt PlayerEventRushOperation::GetCurrentRankResourceValue() const {
    for (const auto& [id, record] : _item->EventQuests)
        if (record) return record->CurrentValue;
    return 0;
}

const std::vector<RushEventRankRewardConfigItem>& PlayerEventRushOperation::GetRankRewardConfigs(
    bool usePreviousAdaptiveData) const {
    const int variant = usePreviousAdaptiveData ? _item->PreviousAdaptiveDataId : _item->AdaptiveDataId;
    return GetCurrentAdaptiveDataConfig(variant).rankRewardItems;
}

Task<bool> PlayerEventRushOperation::LoadRanks() {
    // The ended rush is settled first, and until that succeeds the current board isn't touched. If
    // it is settled but no rush can be shown, the result is still true.
    const bool isSettled = co_await FindFinalRank({}, Row().thresholdItems);
    if (!isSettled || !IsCanShow()) co_return isSettled;
    // Read once and copied into the seat and the callback, so both use the same score even if
    // quests advance during the wait.
    const engine::BigInt score = GetCurrentRankResourceValue();
    const auto store = [this](std::string documentId) {
        _item->CurrentDocumentId = std::move(documentId);
        return Task<>();
    };
    const auto rank = [this, score](const Ref<CloudRankData>& table) {
        const Ranking ranking = Ranking::Of(score, {}, table, Row().thresholdItems);
        _item->CachedRankOrder = ranking.playerRank;
        _item->CacheRankMembers = ranking.rows;
    };
    const GeneralRankService::Seat seat{Board(), _item->CurrentDocumentId, score, store, rank};
    co_return co_await Get<GeneralRankService>().JoinOrRefresh(seat);
}

// ---- The season before

bool PlayerEventRushOperation::PreviousSeasonClaimedRewards() const { return !_item->NotReceivePrevRankRewards; }
// The final place in the ended rush, not the place in the running one.
int PlayerEventRushOperation::RankOrder() const { return _item->RankOrder; }

// Empty when nothing is owed or the final rank isn't known yet. Otherwise there is a row, even for
// a rank without a reward, so that ClaimRankRewards can close the season.
std::optional<RushEventRankRewardConfigItem> PlayerEventRushOperation::OwedRankReward() const {
    const int rank = _item->RankOrder;
    if (!_item->NotReceivePrevRankRewards || rank < 1) return {};
    for (const RushEventRankRewardConfigItem& range : GetRankRewardConfigs(true))
        if (range.highestRank <= rank && (range.lowestRank == 0 || rank <= range.lowestRank)) return range;
    return RushEventRankRewardConfigItem();  // nothing, but it must be cleared away
}

PlayerEventRushOperation::Granted PlayerEventRushOperation::ClaimRankRewards() {
    const std::optional<RushEventRankRewardConfigItem> owed = OwedRankReward();
    if (!owed) return {};
    // The reward was copied out beforehand, since closing ends the owed state it is found by.
    // Closing before the grant keeps a repeated call from paying twice.
    CloseOwed();
    return GrantForRush(owed->rankRewards, ResourceEarnSourceType::RushRank, owed->rankRewardId);
}

}  // namespace Runtime
