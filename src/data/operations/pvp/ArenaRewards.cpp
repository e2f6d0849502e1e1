/*
 * Pays out what the arena owes the player: a daily prize by place, a prize for the season before,
 * milestones for master points, and quests. Claims and periods are kept in the saved _data, and
 * the prizes go to the player through ArenaPurse. The Collect methods check the claim, book it,
 * then grant and return the granted rows. When a day or a milestone period changes, its values
 * pass through SeasonShelf, so that a period the clock returns to can go on with its old claims.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ArenaMessages.h"
#include "core/tables/pvp/DailyRewardsBattleRankConfig.h"
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "core/tables/pvp/SeasonalRewardsBattleRankConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseEvents.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

constexpr size_t SEASON_TOP_PLAYERS = 3;

PlayerResourceOperation& ArenaPurse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

// Looks at the balance without spending it, so one balance can satisfy several milestones: 100
// points meet those that require 50 and 100.
bool HasMasterPointsFor(const MasterRewardsBattleRankConfigItem& milestone) {
    return ArenaPurse().IsEnoughResource(MoneyType::MasterPoint, milestone.requiredMasterPoint);
}

}  // namespace

// ---- The day's

engine::Task<bool> PlayerPVPArenaOperation::UpdateDailyRewardAndUpdateCurrentRank() {
    const auto table = co_await Get<DataConfigManager>().Load<DailyRewardsBattleRankConfig>();
    const TimeManager& clock = Get<TimeManager>();
    // Seconds that remained of the day when the place was last recorded. Days are cut from unix
    // seconds, so they begin at midnight UTC: a record at 21:00 gives 86400 - 75600 = 10800.
    const int64_t wasLeft = clock.DayInSeconds() - _data->LastTimeRecordRankOrder.unixSeconds() % clock.DayInSeconds();
    // The offset of 4 hours is 14400 seconds, so those 10800 let the place stand. A record at
    // 20:00 leaves exactly 14400 and is worked out anew.
    const bool stands = wasLeft < PVPArenaConstant::PVP_OFFSET_DAILY_REWARD_HOUR * clock.HourInSeconds();
    if (!stands) UpdateCurrentPlayerRankOrder();
    _data->DailyRankOrder = RankOrder();
    // A place that no row reaches counts as claimed at once, so nothing is offered for it: if the
    // rows end at 50, place 60 is claimed and place 50 is not.
    SetDailyRewardClaimed(std::ranges::none_of(
        table->GetData(Rank()).items, [this](const auto& row) { return row.lowestRankApply >= DailyRankOrder(); }));
    co_return stands;
}

void PlayerPVPArenaOperation::SetDailyRewardClaimed(bool isClaimed) {
    _data->DailyRankClaimedRewards = isClaimed;
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPDayRewardsMessage{});
}

ResourceRows PlayerPVPArenaOperation::CollectDailyReward(const RewardsBattleRankConfigItem& row) {
    if (ClaimedDailyRankRewards() || !row.Holds(DailyRankOrder())) return {};
    ClaimDailyReward();
    return ArenaPurse().AddResources(row.rewards, ResourceEarnSourceType::ArenaDailyRank);
}

// ---- The season's

bool PlayerPVPArenaOperation::ShouldLoadPreviousSeasonReward(int64_t newSeasonId) const {
    // A season that a wrong clock began too early isn't over when the clock is set right.
    return newSeasonId > SeasonId() && !SeasonShelf::HasPaid("arena", SeasonId()) &&
           ClaimedPreviousSeasonalRankRewards();
}

// Elo and rank must be at least 1, so an empty save owes nothing. The season id is compared too,
// because ClaimPreviousSeasonRewards sets it to the running season.
bool PlayerPVPArenaOperation::ShouldClaimPreviousSeasonRewards() const {
    return !ClaimedPreviousSeasonalRankRewards() && PreviousSeasonElo() >= 1 && PreviousRank() >= 1 &&
           _data->PreviousSeasonSeasonId != SeasonId();
}

void PlayerPVPArenaOperation::SetPreviousSeasonReward(int64_t seasonId, int rankId, int rankOrder, int elo,
                                                      int seasonPlatform, PVPPlayers topPlayers) {
    // The smaller of the two sizes is used because a plain resize to 3 would pad a shorter list
    // with empty entries.
    topPlayers.resize(std::min(topPlayers.size(), SEASON_TOP_PLAYERS));
    _data->PreviousSeasonSeasonId = seasonId;
    _data->PreviousSeasonRankId = rankId;
    _data->PreviousSeasonRankOrder = rankOrder;
    _data->PreviousSeasonElo = elo;
    _data->PreviousSeasonPlatform = seasonPlatform;
    _data->PreviousTopPlayers = Profiles::make(std::move(topPlayers));
    TrackSeason(FirebaseEvents::END_ARENA, seasonId, rankId, rankOrder, elo);
    UnClaimSeasonPVPRank();
}

const RewardsBattleRankConfigItem* PlayerPVPArenaOperation::GetPreviousSeasonReward() const {
    for (const auto& row :
         Get<DataConfigManager>().GetData<SeasonalRewardsBattleRankConfig>()->GetData(PreviousRank()).items)
        if (row.Pays(PreviousSeasonRankOrder())) return &row;
    return nullptr;
}

ResourceRows PlayerPVPArenaOperation::CollectPreviousSeasonReward() {
    if (ClaimedPreviousSeasonalRankRewards()) return {};
    // Claimed even when no row pays, which ends the season with an empty result. The row can still
    // be looked up afterwards, for the claim changes the flag and the season id but neither rank
    // nor place.
    ClaimPreviousSeasonRewards();
    const RewardsBattleRankConfigItem* row = GetPreviousSeasonReward();
    return row ? ArenaPurse().AddResources(row->rewards, ResourceEarnSourceType::ArenaSeasonRank) : ResourceRows();
}

void PlayerPVPArenaOperation::ClaimPreviousSeasonRewards() {
    // Has to run before the id is overwritten below, and for an open claim alone: on a second call
    // the id is already that of the running season, which would be noted as paid and then refused
    // by ShouldLoadPreviousSeasonReward.
    if (!ClaimedPreviousSeasonalRankRewards()) SeasonShelf::NotePaid("arena", _data->PreviousSeasonSeasonId);
    _data->PreviousSeasonClaimedRewards = true;
    _data->PreviousSeasonSeasonId = SeasonId();
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPSeasonRewardsMessage{});
}

void PlayerPVPArenaOperation::UnClaimSeasonPVPRank() {
    _data->PreviousSeasonClaimedRewards = false;
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPSeasonRewardsMessage{});
}

void PlayerPVPArenaOperation::SeeNewSeasonReward() {
    _data->IsClickedSeasonReward = true;
    WorldMessenger::Publish(PVPArenaScope{}, ClickedArenaRankRewardsMessage{});
}

// ---- Master points

const MasterBattleRankConfig& PlayerPVPArenaOperation::MasterRewardsBattleRankConfig() {
    return Get<DataConfigManager>().GetData<Runtime::MasterRewardsBattleRankConfig>()->Data();
}

// Negative once the period is over. With a duration of 604800 seconds and a reset 600000 seconds
// ago, 4800 are left.
double PlayerPVPArenaOperation::GetRemainTimeToResetMasterMilestone() const {
    return (_data->LastTimeResetMasterPointMilestone - Get<TimeManager>().Now()).totalSeconds() +
           MasterRewardsBattleRankConfig().duration;
}

bool PlayerPVPArenaOperation::CheckAndResetMasterMilestone() {
    // One that stands aside goes on when the clock was set right.
    const auto isBack = SeasonShelf::Unfinished("master_points", MasterRewardsBattleRankConfig().duration);
    if (GetRemainTimeToResetMasterMilestone() >= 0 && !isBack) return false;
    const int64_t start = isBack.value_or(Get<TimeManager>().NowInSeconds());
    // The shelf is given the old claims, balance and start, so this has to come before the new
    // start is written and the claims and points are emptied.
    SeasonShelf("master_points")
        .Value("claimed", _data->MasterPointClaimedMilestones)
        .Balances({MoneyType::MasterPoint})
        .ChangePeriodTo(start, isBack.value_or(_data->LastTimeResetMasterPointMilestone.unixSeconds()));
    _data->LastTimeResetMasterPointMilestone = engine::DateTime::fromUnixSeconds(start);
    if (!isBack) {
        _data->MasterPointClaimedMilestones.clear();
        ArenaPurse().SetResource(MoneyType::MasterPoint, 0, false);
    }
    WorldMessenger::Publish(PVPArenaScope{}, UpdatedClaimMasterMilestoneStateMessage{});
    return true;
}

bool PlayerPVPArenaOperation::IsClaimedMasterMilestone(int mileStoneId) const {
    return _data->MasterPointClaimedMilestones.contains(mileStoneId);
}

bool PlayerPVPArenaOperation::CanClaimAnyMasterMilestone() const {
    return std::ranges::any_of(MasterRewardsBattleRankConfig().items, [this](const auto& milestone) {
        return HasMasterPointsFor(milestone) && !IsClaimedMasterMilestone(milestone.mileStoneId);
    });
}

ResourceRows PlayerPVPArenaOperation::CollectMasterMilestones() {
    ResourceRows granted;
    for (const MasterRewardsBattleRankConfigItem& milestone : MasterRewardsBattleRankConfig().items) {
        if (!HasMasterPointsFor(milestone) || IsClaimedMasterMilestone(milestone.mileStoneId)) continue;
        // Passes true to hold back the message, so listeners hear one after the loop instead of
        // one for each milestone.
        ClaimMasterMilestone(milestone.mileStoneId, true);
        for (const ResourceData& row : ArenaPurse().AddResource(
                 milestone.reward, ResourceEarnSourceType::ArenaMasterReward, std::to_string(milestone.mileStoneId)))
            granted.push_back(row);
    }
    WorldMessenger::Publish(PVPArenaScope{}, UpdatedClaimMasterMilestoneStateMessage{});
    return granted;
}

void PlayerPVPArenaOperation::ClaimMasterMilestone(int mileStoneId, bool ignoreEvent) {
    _data->MasterPointClaimedMilestones.add(mileStoneId);
    if (!ignoreEvent) WorldMessenger::Publish(PVPArenaScope{}, UpdatedClaimMasterMilestoneStateMessage{});
}

// ---- Quests

QuestBook PlayerPVPArenaOperation::Quests() const {
    return {
        QuestGroupType::Arena, _data->ArenaPlayerQuests, _data->ArenaQuestClaimedRewardWithSavedIds, {.repeats = true}};
}

engine::Task<> PlayerPVPArenaOperation::InitQuests() {
    // The flag is raised before the first wait, so a second call returns at once even while the
    // first is still loading the table.
    if (std::exchange(_areQuestsSetUp, true)) co_return;
    const auto table = co_await Get<DataConfigManager>().Load<Runtime::MasterRewardsBattleRankConfig>();
    // Saves of earlier versions don't tell the day.
    if (_data->LastTimeResetQuests == engine::DateTime() && !ShouldUpdateDaily())
        _data->LastTimeResetQuests = Get<TimeManager>().Now();
    // Returns early on a day already begun, which is why the quests are set up after it in any
    // case.
    ResetNewDays();
    Quests().SetUp(table->Data().quests);
}

/// By the clock, not by the visits: what is done on a new day before the first one counts for that day.
void PlayerPVPArenaOperation::ResetNewDays() {
    const TimeManager& clock = Get<TimeManager>();
    const int64_t today = clock.NowInDay();
    const int64_t before = clock.GetTimeInInterval(_data->LastTimeResetQuests, clock.DayInSeconds());
    // Nothing to do on the same day, nor after the clock went back, unless the shelf holds the day
    // that it now shows.
    if (before >= today && !SeasonShelf::Holds("arena_tasks", today)) return;
    _data->LastTimeResetQuests = clock.Now();
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::Arena);
    const bool isBack = SeasonShelf("arena_tasks")
                            .Value("quests", _data->ArenaPlayerQuests)
                            .Value("claimed quests", _data->ArenaQuestClaimedRewardWithSavedIds)
                            .Value("play day", _data->PlayDay)
                            .Value("place", _data->DailyRankOrder)
                            .Value("claimed place", _data->DailyRankClaimedRewards)
                            .ChangePeriodTo(today, before);
    // For a fresh day the quests alone are emptied here. The place and its claim are written anew
    // by UpdateDailyRewardAndUpdateCurrentRank.
    if (!isBack) Quests().Clear();
    WorldMessenger::Publish(PVPArenaScope{}, UpdatePVPDayRewardsMessage{});
    Quests().SetUp(MasterRewardsBattleRankConfig().quests);
    Quests().AnnounceAll();
}

// Books the claim before it grants, and pays the rewards of the quest's default level. A quest
// that can't be claimed gives an empty list.
ResourceRows PlayerPVPArenaOperation::CollectQuest(const QuestConfigItem& quest) {
    if (!Quests().CanClaim(quest)) return {};
    Quests().Claim(quest, 0);
    return ArenaPurse().AddResources(quest.DefaultLevel().rewards, ResourceEarnSourceType::ArenaQuest,
                                     std::to_string(quest.questId));
}

}  // namespace Runtime
