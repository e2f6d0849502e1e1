/*
 * Runs a day's quests and two tracks of coin milestones, one daily and one weekly, on lists in the
 * player's saved document. Quests are set up from the table when InitDailyTaskQuests first runs
 * after the trigger, and again when CheckAndResetDailyTasks finds another day. Coins in the purse
 * decide which milestones are open, and the claimed lists keep one from opening twice. A period
 * that is left can be shelved and taken up again, so the test of the shelf and the change of
 * period must use the same key.
 */
#include "core/tables/features/DailyTasksConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/features/FeatureRules.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/services/Tracking.h"

namespace Runtime {

using namespace FeatureRules;

namespace {

constexpr int TASK_LOGIN_TARGET = 2, AD_TASK_LOGIN_TARGET = 5;
constexpr const char* ALL_TASKS_CLAIMED = "completed_all_quest_daily_tasks";

}  // namespace

TriggerAnswer PlayerDailyRewardsOperation::CheckAndTriggerDailyTasks() {
    return IntroduceOrTrigger(*_trackingOperation, UnlockFeatureType::DailyTasks, _data->IsTriggeredDailyTasks);
}

bool PlayerDailyRewardsOperation::IsTriggeredDailyTasks() const { return _data->IsTriggeredDailyTasks; }

QuestBook PlayerDailyRewardsOperation::GetDailyTaskQuests() const {
    return {QuestGroupType::DailyTasks, _data->DailyTasksPlayerQuests,
            _data->DailyTasksQuestClaimedRewardsWithSavedIds};
}

engine::Task<> PlayerDailyRewardsOperation::InitDailyTaskQuests() {
    // The flag lives in memory for this run. A call made before the feature is triggered leaves it
    // false, so a later call can still do the set-up.
    if (!_isDailyTaskInitQuest) SetUpDailyTasks();
    co_return;
}

void PlayerDailyRewardsOperation::SetUpDailyTasks() {
    if (!_data->IsTriggeredDailyTasks) return;
    _isDailyTaskInitQuest = true;
    GetDailyTaskQuests().SetUp(RowOf<DailyTasksConfig>().Quests());
    CountLogin(TASK_LOGIN_TARGET);
    CountLogin(AD_TASK_LOGIN_TARGET);
}

void PlayerDailyRewardsOperation::ClaimedDailyTaskQuest(const QuestConfigItem& item, int level) {
    const QuestBook book = GetDailyTaskQuests();
    book.Claim(item, level);
    // Compared after the claim is recorded: with 6 quests in the table, a count of 5 stops here
    // and a count of 6 reports the finished day.
    if (book.ClaimedCount() < RowOf<DailyTasksConfig>().quests.size()) return;
    Get<FirebaseManager>().LogEvent(ALL_TASKS_CLAIMED);
    engine::the<engine::Attribution>().send("af_achievement_unlocked", {{"event_type", ALL_TASKS_CLAIMED}});
}

bool PlayerDailyRewardsOperation::IsCanClaimAnyDailyTaskQuest(bool byAds) const {
    if (!_data->IsTriggeredDailyTasks) return false;
    const QuestBook book = GetDailyTaskQuests();
    return std::ranges::any_of(RowOf<DailyTasksConfig>().quests, [&](const DailyTasksQuestItem& task) {
        const engine::Ref<PlayerQuestData> record = book.Find(task.questConfigItem.questId);
        // A task without a record is not claimable, and that test must stay ahead of the
        // dereference.
        return task.claimByAds == byAds && record && book.HasUnclaimedLevel(*record);
    });
}

/// Another day has nothing yet, unless it goes on since the clock was set right. So it is with weeks.
static void ChangeDayOfTasks(PlayerDailyRewardsData& data, int64_t day, int64_t before) {
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::DailyTasks);
    // The same four things are shelved here and cleared below. A new piece of daily state belongs
    // in both places, or it would leak into the next day.
    const bool isBack = SeasonShelf("daily_tasks")
                            .Value("quests", data.DailyTasksPlayerQuests)
                            .Value("claimed quests", data.DailyTasksQuestClaimedRewardsWithSavedIds)
                            .Value("claimed", data.DailyTasksClaimedMilestoneRewards)
                            .Balances({MoneyType::DailyTaskCoin})
                            .ChangePeriodTo(day, before);
    if (isBack) return;
    data.DailyTasksPlayerQuests.clear();
    data.DailyTasksQuestClaimedRewardsWithSavedIds.clear();
    data.DailyTasksClaimedMilestoneRewards.clear();
    Purse().SetResource(MoneyType::DailyTaskCoin, 0, false);
}

static void ChangeWeekOfTasks(PlayerDailyRewardsData& data, int64_t week, int64_t before) {
    const bool isBack = SeasonShelf("weekly_tasks")
                            .Value("claimed", data.WeeklyTasksClaimedMilestoneRewards)
                            .Balances({MoneyType::WeeklyTaskCoin})
                            .ChangePeriodTo(week, before);
    if (isBack) return;
    data.WeeklyTasksClaimedMilestoneRewards.clear();
    Purse().SetResource(MoneyType::WeeklyTaskCoin, 0, false);
}

bool PlayerDailyRewardsOperation::CheckAndResetDailyTasks() {
    const DailyTasksConfigItem& row = RowOf<DailyTasksConfig>();
    const int64_t day = Clock().NowInInterval(row.dailyDuration);
    const int64_t week = Clock().NowInInterval(row.weeklyDuration, row.weeklyOffset);
    // With a last reset on day 98 and today 100 this is 2, and the day that is left becomes 100 -
    // 2 = 98. With a last reset on day 103 it is -3, cut to 0 below, and the day then changes only
    // if the shelf holds day 100.
    const int64_t days = IntervalsSince(_data->LastTimeResetDailyTasks, row.dailyDuration);
    const int64_t weeks = IntervalsSince(_data->LastTimeResetWeeklyTasks, row.weeklyDuration, row.weeklyOffset);
    const bool isOtherDay = days > 0 || SeasonShelf::Holds("daily_tasks", day);
    // A week border alone waits: with weeks at 1 and days at 0 nothing turns until the day does. A
    // week found on the shelf needs no new day.
    const bool isOtherWeek = (isOtherDay && weeks > 0) || SeasonShelf::Holds("weekly_tasks", week);
    if (!isOtherDay && !isOtherWeek) return false;
    if (isOtherWeek) {
        ChangeWeekOfTasks(*_data, week, week - std::max<int64_t>(weeks, 0));
        _data->LastTimeResetWeeklyTasks = Clock().Now();
    }
    if (isOtherDay) {
        ChangeDayOfTasks(*_data, day, day - std::max<int64_t>(days, 0));
        _data->LastTimeResetDailyTasks = Clock().Now();
        // Called directly, because InitDailyTaskQuests would skip it once the flag is set. A game
        // left open over the border thus still gets its quests and login for the new day.
        SetUpDailyTasks();
    }
    Get<SaveLoadManager>().Save();  // the coins too: with yesterday's, the milestones would pay again
    GetDailyTaskQuests().AnnounceAll();
    return true;
}

double PlayerDailyRewardsOperation::GetRemainTimeToResetDailyTasks() const {
    return double(Clock().RemainTimeToNextInterval(RowOf<DailyTasksConfig>().dailyDuration));
}

double PlayerDailyRewardsOperation::GetRemainTimeToResetWeeklyTasks() const {
    const DailyTasksConfigItem& row = RowOf<DailyTasksConfig>();
    return double(Clock().RemainTimeToNextInterval(row.weeklyDuration, row.weeklyOffset));
}

engine::List<int32_t> PlayerDailyRewardsOperation::ClaimedTaskMilestones(bool isWeekly) const {
    // ClaimDailyTaskMilestone adds to the list it gets from here, so the result has to share its
    // contents with the document.
    return isWeekly ? _data->WeeklyTasksClaimedMilestoneRewards : _data->DailyTasksClaimedMilestoneRewards;
}

bool PlayerDailyRewardsOperation::IsClaimedDailyTaskMilestone(int rewardId, bool isWeekly) const {
    return ClaimedTaskMilestones(isWeekly).contains(rewardId);
}

bool PlayerDailyRewardsOperation::CanClaimDailyTaskMilestone(int rewardId, bool isWeekly) const {
    const DailyTasksConfigItem& row = RowOf<DailyTasksConfig>();
    const int required =
        isWeekly ? FirstRow(row.weeklyRewards, &WeeklyRewardConfigItem::weeklyRewardId, rewardId).weeklyRequired
                 : FirstRow(row.dailyRewards, &DailyRewardConfigItem::dailyRewardId, rewardId).dailyRequired;
    // Coins are compared, not spent: 60 coins open milestones at 20 and at 50 alike. The claimed
    // list is what closes one.
    return !IsClaimedDailyTaskMilestone(rewardId, isWeekly) &&
           Purse().IsEnoughResource(isWeekly ? MoneyType::WeeklyTaskCoin : MoneyType::DailyTaskCoin, required);
}

bool PlayerDailyRewardsOperation::CanClaimAnyDailyTaskRewardMilestone() const {
    const DailyTasksConfigItem& row = RowOf<DailyTasksConfig>();
    const auto weekly = [this](const auto& step) { return CanClaimDailyTaskMilestone(step.weeklyRewardId, true); };
    const auto daily = [this](const auto& step) { return CanClaimDailyTaskMilestone(step.dailyRewardId, false); };
    return std::ranges::any_of(row.weeklyRewards, weekly) || std::ranges::any_of(row.dailyRewards, daily);
}

void PlayerDailyRewardsOperation::ClaimDailyTaskMilestone(int rewardId, bool isWeekly) {
    // A second claim changes nothing and sends no message. The coins are not looked at here, so
    // CanClaimDailyTaskMilestone has to be asked first.
    if (IsClaimedDailyTaskMilestone(rewardId, isWeekly)) return;
    ClaimedTaskMilestones(isWeekly).add(rewardId);
    Announce(UpdatedDailyTasksMessage{});
}

}  // namespace Runtime
