// The first days' quests, the achievements and the passes for life.
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/features/PlayerLifeTimeBattlePassOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// Looks at the quests of all days at once, so a reward left behind on an earlier day still counts.
// The tabs of the quest window ask day by day instead.
struct NotificationCheckCanClaimOnboardQuestsOfAnyDay : NotificationCheck {
    NotificationCheckCanClaimOnboardQuestsOfAnyDay()
        : NotificationCheck(2, {}, {UpdatedOnboardQuests, UpdatedOnboardReward}) {}
    bool IsDue() const override { return Player().PlayerOnboardQuestOperation->CanClaimAnyOnboardQuest(); }
};
NOTIFICATION_CHECK(OnboardQuestCanClaimAnyQuests, NotificationCheckCanClaimOnboardQuestsOfAnyDay);

// Milestones are reached with points, while quests are claimed one by one, so the two have
// separate checks. Claiming a quest can put out the first and light this one.
struct NotificationCheckCanClaimOnboardQuestMilestone : NotificationCheck {
    // Z_OnboardPoint is listed because points decide which milestones are reached;
    // UpdatedOnboardReward follows the claims.
    NotificationCheckCanClaimOnboardQuestMilestone()
        : NotificationCheck(2, {MoneyType::Z_OnboardPoint}, {UpdatedOnboardReward}) {}
    bool IsDue() const override { return Player().PlayerOnboardQuestOperation->CanClaimAnyQuestMilestone(); }
};
NOTIFICATION_CHECK(OnboardQuestCanClaimMilestone, NotificationCheckCanClaimOnboardQuestMilestone);

// Needs no currency in its list: whether a quest can be claimed is asked of the achievement
// operation, and UpdatedAchievementQuests is the one message that leads to a new look.
struct NotificationCheckCanClaimLifeTimeAchievementQuests : NotificationCheck {
    NotificationCheckCanClaimLifeTimeAchievementQuests() : NotificationCheck(2, {}, {UpdatedAchievementQuests}) {}
    bool IsDue() const override { return Player().PlayerLifeTimeAchievementOperation->CanClaimAnyQuest(); }
};
NOTIFICATION_CHECK(CanClaimAchievementQuest, NotificationCheckCanClaimLifeTimeAchievementQuests);

// The counterpart of the quest check above. It depends on the sum of AchievementPoint, so it is
// listed with that currency and not with the message about quests.
struct NotificationCheckCanClaimLifeTimeAchievementMilestone : NotificationCheck {
    NotificationCheckCanClaimLifeTimeAchievementMilestone()
        : NotificationCheck(2, {MoneyType::AchievementPoint}, {UpdatedAchievementMilestones}) {}
    bool IsDue() const override { return Player().PlayerLifeTimeAchievementOperation->CanClaimAnyMilestone(); }
};
NOTIFICATION_CHECK(CanClaimAchievementMilestone, NotificationCheckCanClaimLifeTimeAchievementMilestone);

/// Survivors, bosses and levels of the box come at any time, some with no message.
template <BattlePassType type>
struct NotificationCheckCanClaimRewardsLifeTimeBattlePass : NotificationCheck {
    // UpdatedBoughtIAP is here because buying a pass can open rewards whose goals were reached
    // long before. TickSecond catches progress that is made silently, at the price of asking
    // CanClaimAnyReward again and again, so that call should stay cheap.
    NotificationCheckCanClaimRewardsLifeTimeBattlePass()
        : NotificationCheck(2, {}, {UpdatedLifetimeBattlePassRewards, UpdatedBoughtIAP, TickSecond}) {}
    // The type is a template argument, so each pass is its own class with its own dot, and a
    // reward in one does not light the others.
    bool IsDue() const override { return Player().PlayerLifeTimeBattlePassOperation->CanClaimAnyReward(type); }
};

using NotificationCheckCanClaimRewardsLifeTimeBattlePassMapTycoon =
    NotificationCheckCanClaimRewardsLifeTimeBattlePass<BattlePassType::MapTycoon>;
NOTIFICATION_CHECK(CanClaimLifeTimeBattlePassMapTycoonReward,
                   NotificationCheckCanClaimRewardsLifeTimeBattlePassMapTycoon);

using NotificationCheckCanClaimRewardsLifeTimeBattlePassKillZombie =
    NotificationCheckCanClaimRewardsLifeTimeBattlePass<BattlePassType::KillZombie>;
NOTIFICATION_CHECK(CanClaimLifeTimeBattlePassDefeatZombieReward,
                   NotificationCheckCanClaimRewardsLifeTimeBattlePassKillZombie);

using NotificationCheckCanClaimRewardsLifeTimeBattlePassCollectCharacter =
    NotificationCheckCanClaimRewardsLifeTimeBattlePass<BattlePassType::CollectCharacter>;
NOTIFICATION_CHECK(CanClaimLifeTimeBattlePassCollectCharacterReward,
                   NotificationCheckCanClaimRewardsLifeTimeBattlePassCollectCharacter);

using NotificationCheckCanClaimRewardsLifeTimeBattlePassLevelUpCrowbar =
    NotificationCheckCanClaimRewardsLifeTimeBattlePass<BattlePassType::LevelUpCrowbar>;
NOTIFICATION_CHECK(CanClaimLifeTimeBattlePassLevelUpCrowbarReward,
                   NotificationCheckCanClaimRewardsLifeTimeBattlePassLevelUpCrowbar);

}  // namespace
}  // namespace Runtime
