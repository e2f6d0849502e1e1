// The daily rewards and the comeback.
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// Common access to the two operations behind these dots, the daily rewards and the comeback.
struct DailyCheck : NotificationCheck {
    using NotificationCheck::NotificationCheck;
    // Neither this reference nor the comeback's is const, so the compiler will not stop an IsDue
    // from changing the player's counters. Keep to calls that only ask.
    static PlayerDailyRewardsOperation& Daily() { return *Player().PlayerDailyRewardsOperation; }
    static PlayerReturnRewardOperation& Comeback() { return *Player().PlayerReturnRewardOperation; }
    // Gate for the online streak and the hours rewards, the two checks here that depend on an
    // unlock. Both therefore listen for UpdatedTriggeredFeature besides their own message.
    static bool IsReached(UnlockFeatureType feature) {
        return Player().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
    }
};

struct NotificationCheckCanClaimOnlineStreak : DailyCheck {
    NotificationCheckCanClaimOnlineStreak() : DailyCheck(2, {}, {UpdateOnlineStreakState, UpdatedTriggeredFeature}) {}
    bool IsDue() const override {
        // A streak reward that is ready stays without a dot while the feature is locked, and in
        // that case the rewards are not even asked.
        return IsReached(UnlockFeatureType::OnlineStreak) && Daily().CanClaimAnyDailyStreakReward();
    }
};
NOTIFICATION_CHECK(CanClaimOnlineStreakReward, NotificationCheckCanClaimOnlineStreak);

struct NotificationCheckCanClaimHoursRewards : DailyCheck {
    NotificationCheckCanClaimHoursRewards() : DailyCheck(2, {}, {UpdateClaimHoursState, UpdatedTriggeredFeature}) {}
    bool IsDue() const override {
        // The hours rewards are judged for the world and stage where the player stands now, so
        // both ids are read afresh at each question and not kept.
        const PlayerWorldOperation& world = *Player().PlayerWorldOperation;
        return IsReached(UnlockFeatureType::ClaimHours) &&
               Daily().CanClaimAnyClaimHours(world.CurrentWorldId(), world.CurrentStageId());
    }
};
NOTIFICATION_CHECK(CanClaimHoursRewards, NotificationCheckCanClaimHoursRewards);

struct NotificationCheckCanClaimDailyBattlePassRewards : DailyCheck {
    NotificationCheckCanClaimDailyBattlePassRewards()
        : DailyCheck(2, {MoneyType::BattlePassCoin}, {UpdateDailyBattlePassState}) {}
    bool IsDue() const override { return Daily().IsCanClaimAnyRewardBattlePass(); }
};
NOTIFICATION_CHECK(CanClaimBattlePassReward, NotificationCheckCanClaimDailyBattlePassRewards);

struct NotificationCheckCanClaimDailyBattlePassQuests : DailyCheck {
    // The quests have a dot apart from the rewards, with a message of their own and no coins to
    // watch.
    NotificationCheckCanClaimDailyBattlePassQuests() : DailyCheck(2, {}, {UpdateDailyBattlePassQuestState}) {}
    bool IsDue() const override { return Daily().IsCanClaimAnyDailyBattlePassQuest(); }
};
NOTIFICATION_CHECK(CanClaimBattlePassQuestReward, NotificationCheckCanClaimDailyBattlePassQuests);

struct NotificationCheckCanClaimSevenDaysReward : DailyCheck {
    // Shares its message with the ad check that follows: one update puts both in question, and
    // their answers are independent.
    NotificationCheckCanClaimSevenDaysReward() : DailyCheck(2, {}, {UpdateSevenDaysReward}) {}
    bool IsDue() const override { return Daily().CanClaimSevenDaysRewards(); }
};
NOTIFICATION_CHECK(CanClaimSevenDaysReward, NotificationCheckCanClaimSevenDaysReward);

struct NotificationCheckCanWatchAdsSevenDaysReward : DailyCheck {
    // What can be claimed outright has level 2, and what costs an ad has level 1. The daily task
    // quests are split in the same way.
    NotificationCheckCanWatchAdsSevenDaysReward() : DailyCheck(1, {}, {UpdateSevenDaysReward}) {}
    bool IsDue() const override { return Daily().CanWatchAdsSevenDaysRewards(); }
};
NOTIFICATION_CHECK(CanWatchAdsSevenDaysReward, NotificationCheckCanWatchAdsSevenDaysReward);

/// Midnight takes the coins silently, and tells only of the tasks.
struct NotificationCheckCanClaimDailyTasksMilestone : DailyCheck {
    // Daily and weekly coins feed one dot. UpdateDailyTasks has to stay in the list: when midnight
    // takes the coins, it is the message that gets the dot asked anew, and without it yesterday's
    // light could remain.
    NotificationCheckCanClaimDailyTasksMilestone()
        : DailyCheck(2, {MoneyType::DailyTaskCoin, MoneyType::WeeklyTaskCoin},
                     {UpdateDailyTasks, UpdateDailyTaskState}) {}
    bool IsDue() const override { return Daily().CanClaimAnyDailyTaskRewardMilestone(); }
};
NOTIFICATION_CHECK(CanClaimDailyTasksMilestone, NotificationCheckCanClaimDailyTasksMilestone);

struct NotificationCheckCanClaimDailyTasksQuest : DailyCheck {
    NotificationCheckCanClaimDailyTasksQuest() : DailyCheck(2, {}, {UpdateDailyTaskState}) {}
    // The argument is all that separates this question from the one by ads, which passes true and
    // has the lower level. A quest that only an ad can claim should not light this dot.
    bool IsDue() const override { return Daily().IsCanClaimAnyDailyTaskQuest(false); }
};
NOTIFICATION_CHECK(CanClaimDailyTasksQuest, NotificationCheckCanClaimDailyTasksQuest);

struct NotificationCheckCanClaimDailyTasksQuestByAds : DailyCheck {
    // Listens for the same message as the plain quest check, so the two are asked together.
    NotificationCheckCanClaimDailyTasksQuestByAds() : DailyCheck(1, {}, {UpdateDailyTaskState}) {}
    bool IsDue() const override { return Daily().IsCanClaimAnyDailyTaskQuest(true); }
};
NOTIFICATION_CHECK(CanClaimDailyTasksQuestByAds, NotificationCheckCanClaimDailyTasksQuestByAds);

struct NotificationCheckCanClaimReturnRewardDaily : DailyCheck {
    NotificationCheckCanClaimReturnRewardDaily() : DailyCheck(2, {}, {UpdateReturnReward}) {}
    // Covers the login streak of the comeback only; its milestones, quests and free pack have dots
    // of their own.
    bool IsDue() const override { return Comeback().CanClaimAnyLoginStreakReward(); }
};
NOTIFICATION_CHECK(ReturnRewardCanClaimDailyReward, NotificationCheckCanClaimReturnRewardDaily);

struct NotificationCheckCanClaimReturnRewardMilestone : DailyCheck {
    NotificationCheckCanClaimReturnRewardMilestone()
        : DailyCheck(2, {MoneyType::ReturnRewardQuestCoin}, {UpdateReturnReward}) {}
    bool IsDue() const override { return Comeback().CanClaimAnyQuestMilestone(); }
};
NOTIFICATION_CHECK(ReturnRewardCanClaimMilestone, NotificationCheckCanClaimReturnRewardMilestone);

struct NotificationCheckCanClaimReturnRewardQuestsOfAnyDay : DailyCheck {
    NotificationCheckCanClaimReturnRewardQuestsOfAnyDay()
        : DailyCheck(2, {}, {UpdateReturnRewardQuest, UpdateReturnReward}) {}
    bool IsDue() const override { return Comeback().CanClaimAnyReturnRewardQuest(); }
};
NOTIFICATION_CHECK(ReturnRewardCanClaimAnyQuests, NotificationCheckCanClaimReturnRewardQuestsOfAnyDay);

struct NotificationCheckCanClaimReturnRewardFreePack : DailyCheck {
    NotificationCheckCanClaimReturnRewardFreePack() : DailyCheck(2, {}, {UpdateReturnReward}) {}
    // The claimed mark turned round: the dot is due until today's pack has been taken, and nothing
    // else is asked.
    bool IsDue() const override { return !Comeback().ReturnRewardIsClaimedFreePackToday(); }
};
NOTIFICATION_CHECK(ReturnRewardCanClaimFreePack, NotificationCheckCanClaimReturnRewardFreePack);

}  // namespace
}  // namespace Runtime
