/*
 * Holds the reward tables of the daily, login, pass and wheel features to rules that their readers
 * count on. Tests read tables through the Tables fixture and hand lists, with a pointer to the id
 * member, to ExpectNumbered. The other checks compare one list with another, mostly to see that
 * the last milestone can be reached with what the quests give. Nothing is written, so the tests do
 * not depend on their order.
 */
#include <algorithm>

#include "Tables.h"
#include "core/tables/features/AchievementConfig.h"
#include "core/tables/features/BattlePassConfig.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "core/tables/features/DailyTasksConfig.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "core/tables/features/LuckyDrawNewConfig.h"
#include "core/tables/features/OnboardQuestConfig.h"
#include "core/tables/features/OnlineStreakRewardsConfig.h"
#include "core/tables/features/ReturnRewardConfig.h"
#include "core/tables/features/SevenDaysRewardsConfig.h"

namespace Runtime {
namespace {

using RewardTables = Tables;

TEST_F(RewardTables, TheWheelHasAllTiers) {
    const LuckyDrawNewConfigItem& wheel = Read<LuckyDrawNewConfig>().GetData();
    EXPECT_GT(wheel.convertPointToReward, 0);
    for (int tier = 0; tier < 3; ++tier) {
        SCOPED_TRACE("tier " + std::to_string(tier));
        const auto& slots = wheel.GetTierReward(tier).slots;
        // ASSERT leaves the whole test at the first tier with a wrong number of slots, so later
        // tiers and the milestones below are not looked at then.
        ASSERT_EQ(slots.size(), 10u);
        ExpectNumbered("LuckyDrawNewConfig", slots, &LuckyDrawNewConfigTierRewardSlotItem::slotId);
        // Both sides are booleans: tiers 0 and 1 must have a mega slot, and tier 2 must have none.
        EXPECT_EQ(std::ranges::any_of(slots, &LuckyDrawNewConfigTierRewardSlotItem::isMegaSlot), tier < 2);
    }
    EXPECT_TRUE(std::ranges::any_of(wheel.GetTierReward(1).slots, [](const auto& slot) {
        return slot.slotReward.resourceNumber == 600;
    })) << "the lesson lands on it";
    for (size_t i = 0; i < wheel.milestoneRewards.size(); ++i) {
        // The type has to equal its place in the list, so a type can serve as an index.
        EXPECT_EQ(size_t(wheel.milestoneRewards[i].milestoneType), i);
        ExpectNumbered("LuckyDrawNewConfig", wheel.milestoneRewards[i].milestones,
                       &LuckyDrawNewConfigMilestoneRewardItem::milestoneId);
    }
}

TEST_F(RewardTables, DaysAndMilestonesAreNumbered) {
    ExpectNumbered("OnlineStreakRewardsConfig", Read<OnlineStreakRewardsConfig>().GetData().days,
                   &OnlineStreakDayRewardsConfigItem::dayStreakRequired);
    ExpectNumbered("ClaimHoursConfig", Read<ClaimHoursConfig>().items, &ClaimHoursConfigItem::id);
    const DailyTasksConfigItem& tasks = Read<DailyTasksConfig>().GetData();
    ExpectNumbered("DailyTasksConfig", tasks.dailyRewards, &DailyRewardConfigItem::dailyRewardId);
    ExpectNumbered("DailyTasksConfig", tasks.weeklyRewards, &WeeklyRewardConfigItem::weeklyRewardId);
    // Adds the first reward of every quest at its default level. Five quests of 20 points give
    // 100, so a last daily reward that asks for 120 would fail.
    int64_t daily = 0;
    for (const DailyTasksQuestItem& quest : tasks.quests)
        daily += quest.questConfigItem.DefaultLevel().rewards.at(0).resourceNumber;
    EXPECT_GE(daily, tasks.dailyRewards.back().dailyRequired) << "nobody can reach the last reward";

    const ReturnRewardConfigItem& comeback = Read<ReturnRewardConfig>().GetData();
    ExpectNumbered("ReturnRewardConfig", comeback.returnLoginResources,
                   &ReturnRewardReturnLoginResources::returnLoginDayId);
    ExpectNumbered("ReturnRewardConfig", comeback.questByDays, &ReturnRewardQuestByDays::questDayId);
    // There may be more quest days than login days, but not fewer.
    EXPECT_GE(comeback.questByDays.size(), comeback.returnLoginResources.size());
    ExpectNumbered("ReturnRewardConfig", comeback.questMilestones, &ReturnRewardQuestMilestones::questMilestoneId);

    const OnboardQuestConfigItem& onboard = Read<OnboardQuestConfig>().GetData();
    ExpectNumbered("OnboardQuestConfig", onboard.questByDays, &OnboardQuestByDays::questDayId);
    ExpectNumbered("OnboardQuestConfig", onboard.milestones, &OnboardQuestMilestoneConfigItem::questMilestoneId);
    // Counts quests, not their rewards: seven days of four quests make 28 points, the most that
    // the last milestone may ask for.
    size_t points = 0;
    for (const OnboardQuestByDays& day : onboard.questByDays) points += day.questConfigItem.size();
    EXPECT_GE(points, size_t(onboard.milestones.back().questMilestoneRequired)) << "each quest is one point";

    const AchievementConfigItem& achievements = Read<AchievementConfig>().GetData();
    ExpectNumbered("AchievementConfig", achievements.milestones, &AchievementMilestoneConfigItem::milestoneId);
    EXPECT_GE(achievements.quests.size(), size_t(achievements.milestones.back().milestoneRequired));
    // None stands for no pass, so it is skipped; a new pass type is covered here as soon as it
    // joins the enum.
    for (const auto type : engine::enumValues<BattlePassType>()) {
        if (type == BattlePassType::None) continue;
        const BattlePassConfigItem& pass = Read<BattlePassConfig>().GetData(type);
        EXPECT_FALSE(pass.milestones.empty()) << engine::enumName(type);
        ExpectNumbered("BattlePassConfig", pass.milestones, &BattlePassMilestoneConfigItem::milestoneId);
    }
    EXPECT_GT(Read<IntervalActivityEventConfig>().GetData(0, true).dataId, 0);
}

TEST_F(RewardTables, CalendarsFollowEachOther) {
    // These ids count from 0, unlike a plain count of rows: of four calendars the last must be 3.
    const auto& calendars = Read<SevenDaysRewardsConfig>().items;
    // The last id is what the number of the running calendar is compared with.
    EXPECT_EQ(size_t(calendars.back().dataId), calendars.size() - 1);
    for (const SevenDaysRewardDataConfigItem& calendar : calendars)
        ExpectNumbered("SevenDaysRewardsConfig", calendar.days, &SevenDaysRewardsConfigItem::dayId);
}

// The first gift level has no wait, stage 3 of the first world already has one, and a far later
// stage must pay strictly more than that.
TEST_F(RewardTables, ClaimHoursGrowWithTheStages) {
    for (const ClaimHoursConfigItem& item : Read<ClaimHoursConfig>().items) {
        EXPECT_EQ(item.GetSuitableLevel(1, 1).waitingDuration, 0);
        EXPECT_GT(item.GetSuitableLevel(1, 3).waitingDuration, 0);
        EXPECT_GT(item.GetSuitableLevel(9, 9).reward.resourceNumber, item.GetSuitableLevel(1, 3).reward.resourceNumber);
    }
}

}  // namespace
}  // namespace Runtime
