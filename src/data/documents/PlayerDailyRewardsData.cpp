/*
 * Registers the saved state of the daily reward features, after the fields of the base component.
 * The quoted numbers are grouped by feature: tens for the online streak, twenties for the timed
 * claims, 50 to 61 for the battle pass, 62 to 67 for the seven days, then the hundreds for tasks,
 * lucky draw and returning players. Every list and map passes JsonText as a fourth argument, while
 * flags, counters and times pass none.
 */
#include "data/documents/PlayerDailyRewardsData.h"

namespace Runtime {

// The order of the lines follows the struct, which makes a forgotten member easy to spot. The
// second and third texts are often the same number, but not everywhere, so neither can be worked
// out from the other.
void PlayerDailyRewardsData::describe(engine::Fields<PlayerDailyRewardsData>& f) {
    f.base<BasePlayerComponent>();
    // Belongs to the lucky draw, although its number 1 lies far from that feature's group in the
    // two hundreds.
    f.saved<&PlayerDailyRewardsData::CurrentWatchedAdsLuckyDrawTime>("CurrentWatchedAdsLuckyDrawTime", "1", "1");
    f.saved<&PlayerDailyRewardsData::LastTimeUpdateDailyStreak>("LastTimeUpdateDailyStreak", "10", "10");
    f.saved<&PlayerDailyRewardsData::CurrentOnlineStreak>("CurrentOnlineStreak", "11", "11");
    // JsonText goes with the container type: the streak counter above is a single integer and does
    // without it. A new list or map in this struct should follow the same pattern.
    f.saved<&PlayerDailyRewardsData::ClaimedOnlineStreakRewards>("ClaimedOnlineStreakRewards", "12", "12",
                                                                 engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::IsTriggeredOnlineStreak>("IsTriggeredOnlineStreak", "13", "13");
    // A map from integers to times, so one entry carries both the row and its next claim time.
    f.saved<&PlayerDailyRewardsData::NextTimeClaimHoursRewards>("NextTimeClaimHoursRewards", "21", "21",
                                                                engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::ClaimHoursDisableNotifications>("ClaimHoursDisableNotifications", "22", "22",
                                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::IsTriggeredClaimHours>("IsTriggeredClaimHours", "23", "23");
    // Claimed ids are kept apart from the quests themselves, which follow under 51. Code that
    // starts a new round has to consider both containers.
    f.saved<&PlayerDailyRewardsData::DailyBattlePassClaimedRewardsWithSavedIds>(
        "DailyBattlePassClaimedRewardsWithSavedIds", "50", "50", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::DailyBattlePassPlayerQuests>("DailyBattlePassPlayerQuests", "51", "51",
                                                                  engine::CloudForm::JsonText);
    // Quests and rewards have separate reset times, 52 and 53, so one can be renewed without
    // moving the other.
    f.saved<&PlayerDailyRewardsData::LastTimeResetDailyBattlePassQuests>("LastTimeResetDailyBattlePassQuests", "52",
                                                                         "52");
    f.saved<&PlayerDailyRewardsData::LastTimeResetDailyBattlePassRewards>("LastTimeResetDailyBattlePassRewards", "53",
                                                                          "53");
    // The normal, pro and elite tracks each have a list of their own. The same milestone can thus
    // be claimed on one track and still be open on another.
    f.saved<&PlayerDailyRewardsData::DailyBattlePassClaimedMilestoneNormalRewards>(
        "DailyBattlePassClaimedMilestoneNormalRewards", "54", "54", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::DailyBattlePassClaimedMilestoneProRewards>(
        "DailyBattlePassClaimedMilestoneProRewards", "55", "55", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::DailyBattlePassClaimedMilestoneEliteRewards>(
        "DailyBattlePassClaimedMilestoneEliteRewards", "56", "56", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::DailyBattlePassPurchasedProductId>("DailyBattlePassPurchasedProductId", "57", "57",
                                                                        engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::IsTriggeredDailyRewardsBattlePass>("IsTriggeredDailyRewardsBattlePass", "58",
                                                                        "58");
    // The number 59 is not used in this list; the battle pass goes on with 60 and 61 before the
    // seven days begin at 62.
    f.saved<&PlayerDailyRewardsData::TriggeredTimeDailyBattlePass>("TriggeredTimeDailyBattlePass", "60", "60");
    f.saved<&PlayerDailyRewardsData::DailyBattlePassLastTimeLogin>("DailyBattlePassLastTimeLogin", "61", "61");
    // From here to 67 the third text is a written name instead of the repeated number. The two
    // texts differ, so both must be copied with care when a line is moved.
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardTriggeredTime>("SevenDaysRewardTriggeredTime", "62",
                                                                   "seven_days_triggered_time");
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardsTriggered>("SevenDaysRewardsTriggered", "63",
                                                                "seven_days_triggered");
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardsHighestClaimedMilestone>("SevenDaysRewardsHighestClaimedMilestone",
                                                                              "64", "seven_days_highest_milestone");
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardLastTimeOnline>("SevenDaysRewardLastTimeOnline", "65",
                                                                    "seven_days_last_time_online");
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardCurrentMielstone>("SevenDaysRewardCurrentMielstone", "66",
                                                                      "seven_days_current_milestone");
    f.saved<&PlayerDailyRewardsData::SevenDaysRewardType>("SevenDaysRewardType", "67", "seven_days_reward_type");
    // The tasks start at 100. Daily and weekly tasks share this list of claimed ids and the quest
    // map under 103, as no weekly counterpart of either is registered.
    f.saved<&PlayerDailyRewardsData::DailyTasksQuestClaimedRewardsWithSavedIds>(
        "DailyTasksQuestClaimedRewardsWithSavedIds", "100", "100", engine::CloudForm::JsonText);
    // The daily and weekly resets are tracked by separate times, so a daily reset need not count
    // as a weekly one.
    f.saved<&PlayerDailyRewardsData::LastTimeResetDailyTasks>("LastTimeResetDailyTasks", "101", "reset_daily_tasks");
    f.saved<&PlayerDailyRewardsData::LastTimeResetWeeklyTasks>("LastTimeResetWeeklyTasks", "102", "reset_weekly_tasks");
    // Has a written third text and JsonText together, unlike the milestone lists below, whose
    // third text repeats the number.
    f.saved<&PlayerDailyRewardsData::DailyTasksPlayerQuests>("DailyTasksPlayerQuests", "103", "daily_tasks_quests",
                                                             engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::DailyTasksClaimedMilestoneRewards>("DailyTasksClaimedMilestoneRewards", "104",
                                                                        "104", engine::CloudForm::JsonText);
    // Weekly milestones have a list apart from the daily ones, so clearing the daily claims leaves
    // these in place.
    f.saved<&PlayerDailyRewardsData::WeeklyTasksClaimedMilestoneRewards>("WeeklyTasksClaimedMilestoneRewards", "105",
                                                                         "105", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::IsTriggeredDailyTasks>("IsTriggeredDailyTasks", "106", "106");
    // The draw and its ads have separate reset times, 200 and 202. The number 201 is not used in
    // this list.
    f.saved<&PlayerDailyRewardsData::LastTimeResetLuckyDraw>("LastTimeResetLuckyDraw", "200", "200");
    f.saved<&PlayerDailyRewardsData::LastTimeResetAdsLuckyDraw>("LastTimeResetAdsLuckyDraw", "202", "202");
    f.saved<&PlayerDailyRewardsData::LuckyDrawMilestoneTierType>("LuckyDrawMilestoneTierType", "203", "203");
    f.saved<&PlayerDailyRewardsData::LuckyDrawRewardTierType>("LuckyDrawRewardTierType", "204", "204");
    f.saved<&PlayerDailyRewardsData::LuckyDrawCurrentClaimedMilestone>("LuckyDrawCurrentClaimedMilestone", "205",
                                                                       "205");
    f.saved<&PlayerDailyRewardsData::IsTriggeredLuckyDraw>("IsTriggeredLuckyDraw", "206", "206");
    f.saved<&PlayerDailyRewardsData::LuckyDrawTriggeredTime>("LuckyDrawTriggeredTime", "207", "207");
    // Being registered, this slot id is part of the saved state along with the draw's other
    // values, not something held for a single session.
    f.saved<&PlayerDailyRewardsData::LuckyDrawOwedSlotId>("LuckyDrawOwedSlotId", "208", "208");
    f.saved<&PlayerDailyRewardsData::ReturnRewardLastTimeUpdateLoginStreak>("ReturnRewardLastTimeUpdateLoginStreak",
                                                                            "300", "300");
    f.saved<&PlayerDailyRewardsData::ReturnRewardCurrentLoginStreak>("ReturnRewardCurrentLoginStreak", "301", "301");
    f.saved<&PlayerDailyRewardsData::ReturnRewardClaimedLoginStreakRewards>("ReturnRewardClaimedLoginStreakRewards",
                                                                            "302", "302", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::ReturnRewardIsTriggeredLoginStreak>("ReturnRewardIsTriggeredLoginStreak", "303",
                                                                         "303");
    f.saved<&PlayerDailyRewardsData::ReturnRewardFirstTriggeredTime>("ReturnRewardFirstTriggeredTime", "304", "304");
    f.saved<&PlayerDailyRewardsData::ReturnRewardQuestClaimedMilestone>("ReturnRewardQuestClaimedMilestone", "306",
                                                                        "306", engine::CloudForm::JsonText);
    // The value is a map of maps, and a single JsonText argument covers the whole nesting. The
    // number before it is 306, as 305 is not used in this list.
    f.saved<&PlayerDailyRewardsData::ReturnRewardQuestDataByDays>("ReturnRewardQuestDataByDays", "307", "307",
                                                                  engine::CloudForm::JsonText);
    // Claims are grouped by day, like the quests above, so the two can be looked up with the same
    // outer key.
    f.saved<&PlayerDailyRewardsData::ReturnRewardQuestClaimedRewardsByDaysWithSavedIds>(
        "ReturnRewardQuestClaimedRewardsByDaysWithSavedIds", "308", "308", engine::CloudForm::JsonText);
    f.saved<&PlayerDailyRewardsData::ReturnRewardPackLimitBought>("ReturnRewardPackLimitBought", "309", "309",
                                                                  engine::CloudForm::JsonText);
    // A plain flag without a date. Nothing in it tells which day it refers to, so it has to be set
    // back to false when a new day begins.
    f.saved<&PlayerDailyRewardsData::ReturnRewardIsClaimedFreePackToday>("ReturnRewardIsClaimedFreePackToday", "310",
                                                                         "310");
}

}  // namespace Runtime
