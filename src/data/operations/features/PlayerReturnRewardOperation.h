#pragma once
#include "core/types/Products.h"
#include "data/operations/QuestBook.h"
#include "data/operations/TriggerAnswer.h"

namespace Runtime {

struct PlayerDailyRewardsData;

/// Rewards for players who come back after a long time: for some days a gift, quests and packs. It grants nothing.
/// Days count from 1, and only those on which the player is seen.
class PlayerReturnRewardOperation : public engine::Shared {
public:
    explicit PlayerReturnRewardOperation(engine::Ref<PlayerDailyRewardsData> data);

    /// Begins, goes on with or ends a period.
    virtual TriggerAnswer CheckAndTriggerReturnReward();
    bool IsTriggeredLoginStreak() const;            ///< a period runs
    double GetRemainTimeToEndReturnReward() const;  ///< negative after it
    bool CheckLoginStreak();                        ///< true when it has begun a new day
    int CurrentLoginStreak() const;

    bool CanClaimLoginStreakReward(int streak) const;
    bool CanClaimAnyLoginStreakReward() const;
    void ClaimLoginStreakReward(int streak);

    QuestBook GetQuestsOfDay(int dayId) const;
    void ClaimReturnRewardQuest(int dayId, const QuestConfigItem& item, int level);
    bool CanClaimReturnRewardQuest(int dayId) const { return GetQuestsOfDay(dayId).CanClaimAny(); }
    bool CanClaimAnyReturnRewardQuest() const;
    int GetTheDayIndexShouldDisplay() const;  ///< from 0: the first with something to claim, else the newest

    bool IsClaimedQuestMilestone(int rewardId) const;
    bool CanClaimQuestMilestone(int id) const;
    bool CanClaimAnyQuestMilestone() const;
    void ClaimQuestMilestone(int rewardId);

    // Each pack can be had once a day; taking it answers whether it was still there.
    bool ReturnRewardIsClaimedFreePackToday() const;
    bool ClaimFreePack();
    bool CheckIfThePackIsBoughtToday(IAPProductId productId) const;
    bool BuyLimitedPack(IAPProductId productId);

    int CheckOpenSheetPriority() const;  ///< 0 gifts, 1 quests, 2 packs: the first with something to claim

    // For developers
    void CheatMoveBack1Day() { MoveBack(1); }
    void CheatMoveBack3Days() { MoveBack(3); }
    void EnableReturnReward();

private:
    bool CheckIfUserCameBackAfterCertainOfflineTime() const;
    bool CheckIfUserIsInRepeatedWaitTime() const;
    void InitAndSaveReturnReward();
    void InitReturnRewardDayTasks();
    void MoveBack(int days);

    engine::Ref<PlayerDailyRewardsData> _dailyRewardsData;
    bool _isInitTaskReturnRewards = false;  ///< in this run
};

}  // namespace Runtime
