/*
 * Holds the saved progress of the daily reward features as plain public members, with no logic of
 * its own. Features share the struct but keep separate flags, times and claim lists, so each can
 * be reset without touching the others. Keeping related members consistent is left to the code
 * that changes them.
 */
#pragma once
#include "core/types/Products.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// Streaks, claims, tasks and the other daily rewards.
struct PlayerDailyRewardsData : BasePlayerComponent {
    int32_t CurrentWatchedAdsLuckyDrawTime = 0;
    engine::DateTime LastTimeUpdateDailyStreak;
    int32_t CurrentOnlineStreak = 0;
    // A list can show gaps: with 1 and 3 in it, the reward for 2 is still open.
    engine::List<int32_t> ClaimedOnlineStreakRewards;  ///< by the days they need
    bool IsTriggeredOnlineStreak = false;
    engine::Map<int32_t, engine::DateTime> NextTimeClaimHoursRewards;  ///< by row
    engine::List<int32_t> ClaimHoursDisableNotifications;
    bool IsTriggeredClaimHours = false;
    engine::List<int32_t> DailyBattlePassClaimedRewardsWithSavedIds;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> DailyBattlePassPlayerQuests;
    engine::DateTime LastTimeResetDailyBattlePassQuests;
    engine::DateTime LastTimeResetDailyBattlePassRewards;
    engine::List<int32_t> DailyBattlePassClaimedMilestoneNormalRewards;
    engine::List<int32_t> DailyBattlePassClaimedMilestoneProRewards;
    engine::List<int32_t> DailyBattlePassClaimedMilestoneEliteRewards;
    engine::List<int32_t> DailyBattlePassPurchasedProductId;
    bool IsTriggeredDailyRewardsBattlePass = false;
    engine::DateTime TriggeredTimeDailyBattlePass;
    engine::DateTime DailyBattlePassLastTimeLogin;
    engine::DateTime SevenDaysRewardTriggeredTime;
    bool SevenDaysRewardsTriggered = false;
    // One number stands for all claims up to it, so it cannot show a skipped milestone. With 2
    // here and a current milestone of 3, only the third is open.
    int64_t SevenDaysRewardsHighestClaimedMilestone = 0;  ///< 0 when none
    engine::DateTime SevenDaysRewardLastTimeOnline;
    // The default 0 lies below the first milestone. Both milestone values are 64 bits wide, unlike
    // the 32-bit milestones elsewhere in this struct.
    int64_t SevenDaysRewardCurrentMielstone = 0;  ///< from 1
    int32_t SevenDaysRewardType = 0;
    engine::List<int32_t> DailyTasksQuestClaimedRewardsWithSavedIds;
    engine::DateTime LastTimeResetDailyTasks;
    engine::DateTime LastTimeResetWeeklyTasks;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> DailyTasksPlayerQuests;
    engine::List<int32_t> DailyTasksClaimedMilestoneRewards;
    engine::List<int32_t> WeeklyTasksClaimedMilestoneRewards;
    bool IsTriggeredDailyTasks = false;
    engine::DateTime LastTimeResetLuckyDraw;
    engine::DateTime LastTimeResetAdsLuckyDraw;
    int32_t LuckyDrawMilestoneTierType = 0;
    int32_t LuckyDrawRewardTierType = 0;
    int32_t LuckyDrawCurrentClaimedMilestone = 0;
    bool IsTriggeredLuckyDraw = false;
    engine::DateTime LuckyDrawTriggeredTime;
    int32_t LuckyDrawOwedSlotId = 0;
    engine::DateTime ReturnRewardLastTimeUpdateLoginStreak;
    int32_t ReturnRewardCurrentLoginStreak = 0;
    engine::List<int32_t> ReturnRewardClaimedLoginStreakRewards;
    bool ReturnRewardIsTriggeredLoginStreak = false;
    engine::DateTime ReturnRewardFirstTriggeredTime;
    engine::List<int32_t> ReturnRewardQuestClaimedMilestone;
    // Two lookups lead to a quest: key 2 outside, then the quest's key inside. The same quest key
    // may appear under several days.
    engine::Map<int32_t, engine::Map<int32_t, engine::Ref<PlayerQuestData>>>
        ReturnRewardQuestDataByDays;  ///< day, quest
    engine::Map<int32_t, engine::List<int32_t>> ReturnRewardQuestClaimedRewardsByDaysWithSavedIds;
    // A product can be absent or present with false, so test the value and not just the key.
    engine::Map<Runtime::IAPProductId, bool> ReturnRewardPackLimitBought;
    bool ReturnRewardIsClaimedFreePackToday = false;

    // A member added above also needs a line in this function to be registered.
    static void describe(engine::Fields<PlayerDailyRewardsData>& f);
};

}  // namespace Runtime
