#pragma once
#include "core/types/Products.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerTrackingOperation;
struct PlayerDailyRewardsData;

/// Streaks, claims, tasks and the other daily rewards.
class PlayerDailyRewardsOperation : public engine::Shared {
public:
    PlayerDailyRewardsOperation(engine::Ref<PlayerDailyRewardsData> data,
                                engine::Ref<PlayerTrackingOperation> trackingOperation)
        : _data(std::move(data)), _trackingOperation(std::move(trackingOperation)) {}

    engine::Task<> InitDailyBattlePassQuests() { co_return; }
    engine::Task<> InitDailyTaskQuests() { co_return; }

    // Seconds that are left. Nothing runs, so there are none.
    virtual int64_t GetRemainTimeToNextStreak() const { return 0; }
    virtual double GetRemainTimeToTheNextClaimHoursReward(int) const { return 0; }
    virtual double GetRemainTimeToResetDailyTasks() const { return 0; }
    virtual double GetRemainTimeToResetWeeklyTasks() const { return 0; }
    virtual double GetRemainTimeToResetDailyBattlePassRewards() const { return 0; }
    virtual double GetRemainTimeToResetDailyBattlePassQuests() const { return 0; }
    virtual double GetRemainTimeToResetLuckyDraw() const { return 0; }
    virtual double GetRemainTimeToResetLuckyDrawAds() const { return 0; }
    virtual double GetRemainTimeToNextDaySevenDaysReward() const { return 0; }

    // Each begins the next day or round when it is due, and answers whether it has.
    virtual bool CheckOnlineStreak() { return false; }
    virtual bool CheckAndResetDailyTasks() { return false; }
    virtual bool CheckAndResetDailyBattlePassRewards() { return false; }
    virtual bool CheckAndResetDailyBattlePassQuests() { return false; }
    virtual bool CheckAndResetLuckyDraw() { return false; }
    virtual bool CheckAndIncreaseCurrentSevenDaysMilestone() { return false; }

    TriggerAnswer CheckAndTriggerOnlineStreak() { return {}; }
    virtual TriggerAnswer CheckAndTriggerClaimHours() { return {}; }
    virtual TriggerAnswer CheckAndTriggerDailyTasks() { return {}; }
    TriggerAnswer CheckAndTriggerLuckyDraw() { return {}; }
    bool CheckAndTriggerSevenDayRewards() { return false; }
    virtual bool IsTriggeredDailyTasks() const { return false; }
    virtual bool IsTriggeredLuckyDraw() const { return false; }
    virtual bool IsTriggeredOnlineStreak() const { return false; }
    virtual bool IsTriggeredDailyBattlePass() const { return false; }
    virtual bool CanClaimClaimHoursBasedOnTime(int) const { return false; }
    virtual bool CanShowSevenDaysReward() const { return false; }
    virtual bool CanClaimSevenDaysRewards() const { return false; }
    virtual int SevenDaysRewardType() const { return 0; }

    void BoughtIAPDailyBattlePass(IAPProductId) {}  ///< it isn't sold

private:
    engine::Ref<PlayerDailyRewardsData> _data;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
