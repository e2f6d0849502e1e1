/*
 * Keeps the part of a mini event's season that is alike for the playable events. FollowSeason
 * compares the calendar with the saved season and, when a new one begins, clears what belonged to
 * the old one; the milestone track is then chosen again and InitQuests sets the quests up again.
 * Progress is written straight into the player's document through the references in _saved, while
 * the two flags for quests and the daily message live only in memory. Changes that screens must
 * show go out through WorldMessenger.
 */
#include "data/operations/events/MiniEventSeason.h"

#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventMessages.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/Enum.h"

namespace Runtime {

MiniEventSeason::MiniEventSeason(Kind kind, MiniEventSeasonFields saved, engine::Ref<PlayerMiniGameData> data,
                                 engine::Ref<PlayerWorldData> worldData, engine::Ref<PlayerGeneralRankOperation> ranks)
    : RankedSeason(std::string(engine::enumName(kind.id)), saved.season, std::move(ranks)),
      _data(std::move(data)),
      _worldData(std::move(worldData)),
      _kind(kind),
      _saved(saved) {
    // The document may lack these collections. Creating them here lets the other methods read and
    // add without a null check.
    MakeIfAbsent(saved.claimedMilestones, saved.quests, saved.claimedQuests, saved.purchases, saved.cachedMembers);
}

// Defined here because the header only forward-declares the types that the Ref members hold.
MiniEventSeason::~MiniEventSeason() = default;

engine::BigInt MiniEventSeason::Balance(MoneyType money) {
    return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(money);
}

void MiniEventSeason::ZeroBalance(MoneyType money) {
    Get<SaveLoadManager>().PlayerResourceOperation->SetResource(money, 0, false);
}

// ---- Seasons

SeasonShelf MiniEventSeason::WholeSeason() const { return SeasonShelf(_name).Fields(*_data, _name); }

MiniEventSeason::Turn MiniEventSeason::FollowSeason(int64_t eventId, engine::DateTime startTime,
                                                    engine::DateTime endTime) {
    const Turn turn = FollowCalendar(eventId, startTime, endTime);
    if (turn == Turn::Resumed) {
        // Only the manager's group is emptied; the saved records stay, and the lowered flag lets
        // InitQuests set the group up again.
        Get<QuestManager>().ClearQuestsInGroup(_kind.questGroup);
        isInitedQuest = false;
    }
    if (turn == Turn::Begun) {
        // lastDailyClaim isn't reset with these, so a new season doesn't reopen a daily claim
        // already made in the running interval.
        _saved.claimedStart = _saved.isMilestoneTypeChosen = false;
        _saved.claimedMilestones.clear();
        _saved.purchases.clear();
        ForgetQuests();
    }
    return turn;
}

// ---- Ranks

void MiniEventSeason::AnnounceOwed() const {
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventRankRewardsMessage{_kind.id});
}

void MiniEventSeason::CacheRankOrder(int rankOrder, RankRows members) {
    _saved.cachedRank = rankOrder;
    // A null list becomes an empty one, which keeps the constructor's rule that the list exists.
    _saved.cachedMembers = members ? members : RankRows::make();
}

// ---- Milestones

bool MiniEventSeason::CheckAndInitMilestoneType() {
    // Raises the flag and tests its old value in one step, so only the first call of a season goes
    // on.
    if (std::exchange(_saved.isMilestoneTypeChosen, true)) return false;
    // The last row that qualifies wins, so rows must be in rising order of world. With unlock
    // worlds 1, 5 and 10 and a player in world 7, the first is set, the second replaces it and the
    // third is passed over.
    for (const MiniEventGameMilestoneTypeConfigItem& track : RowOf(DataId()).milestoneTypes)
        if (track.milestoneUnlockWorldId <= _worldData->CurrentWorldId) _saved.milestoneType = track.milestoneType;
    return true;
}

MiniEventSeason::Milestones MiniEventSeason::GetMilestones() const {
    const auto& tracks = RowOf(DataId()).milestoneTypes;
    if (tracks.empty()) return {};
    // The saved type serves as a position in the list, so the rows must stand in the order of
    // their types. A negative value becomes a huge size_t and, like one past the end, falls back
    // to track 0.
    const size_t place = size_t(_saved.milestoneType);
    return tracks[place < tracks.size() ? place : 0].milestones;
}

void MiniEventSeason::ClaimMilestoneRewards(int milestoneId) {
    _saved.claimedMilestones.add(milestoneId);
    AnnounceProgress();
}

// ---- Free coins

bool MiniEventSeason::ShouldClaimDailyRewards() const {
    const TimeManager& clock = Get<TimeManager>();
    const int interval = RowOf(DataId()).timeResetDaily;
    // Compares interval numbers, not elapsed time: a claim late in interval 41 is due again as
    // soon as 42 starts. If the clock is set back to 40, nothing is due.
    return clock.GetTimeInInterval(_saved.lastDailyClaim, interval) < clock.NowInInterval(interval);
}

void MiniEventSeason::ClaimStartRewards() {
    _saved.claimedStart = true;
    _firedDailyRewardMessage = false;
    AnnounceDaily();
}

void MiniEventSeason::ClaimDailyRewards() {
    _saved.lastDailyClaim = Get<TimeManager>().Now();
    // Lowered so that CheckFireMessageClaimDailyMessage can announce the next reward that comes
    // due.
    _firedDailyRewardMessage = false;
    AnnounceDaily();
}

void MiniEventSeason::CheckFireMessageClaimDailyMessage() {
    if (_firedDailyRewardMessage || !ShouldClaimDailyRewards()) return;
    _firedDailyRewardMessage = true;
    AnnounceDaily();
}

void MiniEventSeason::AnnounceDaily() const {
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventDailyRewardMessage{_kind.id});
}

// ---- Purchases

std::span<const BoughtIAPProductIdEventLimit> MiniEventSeason::GetIAPProductIds() const {
    return RowOf(DataId()).iapBuyLimits;
}

int MiniEventSeason::GetCurrentBoughtTime(IAPProductId productId) const {
    // The list has one entry per purchase, so with 7, 9, 7 saved, product 7 was bought twice.
    return int(std::ranges::count(_saved.purchases, int32_t(productId)));
}

// ---- Quests

QuestBook MiniEventSeason::GetQuests() const { return {_kind.questGroup, _saved.quests, _saved.claimedQuests}; }

engine::Task<> MiniEventSeason::InitQuests() {
    // While the event is hidden the flag stays down, so a later call can still do the work.
    if (isInitedQuest || !IsCanShow()) return {};
    // Raised before the set-up and the message, so a listener that calls back in finds the work
    // taken.
    isInitedQuest = true;
    GetQuests().SetUp(QuestRows());
    AnnounceDaily();
    return {};
}

void MiniEventSeason::ForgetQuests() {
    GetQuests().Clear();
    isInitedQuest = false;
}

bool MiniEventSeason::ChangeQuestDay(int64_t day, int64_t before) {
    // A shelf name of its own keeps day numbers apart from the season ids shelved under _name.
    const std::string shelf = _name + " quests";
    // A step back counts only if that day was shelved. From day 20 back to an unshelved 19, the
    // quests of 20 run on; day 21 always goes through.
    if (day == before || (day < before && !SeasonShelf::Holds(shelf, day))) return false;
    Get<QuestManager>().ClearQuestsInGroup(_kind.questGroup);
    isInitedQuest = false;
    const bool isBack = SeasonShelf(shelf)
                            .Value("quests", _saved.quests)
                            .Value("claimed quests", _saved.claimedQuests)
                            .ChangeTo(day, before);
    // A day that the shelf didn't give back starts from empty records.
    if (!isBack) ForgetQuests();
    engine::run(InitQuests());
    return true;
}

}  // namespace Runtime
