/*
 * Keeps hold of the daily rewards document and the tracking operation, and offers callers one
 * interface for streaks, claims, tasks and the lucky draw. The time queries answer 0, the
 * yes-or-no checks answer false, and the trigger checks answer with a default TriggerAnswer.
 */
#pragma once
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

    int64_t GetRemainTimeToNextStreak() const { return 0; }
    double GetRemainTimeToTheNextClaimHoursReward(int) const { return 0; }

    TriggerAnswer CheckAndTriggerOnlineStreak() { return {}; }
    // A derived class can replace the virtual checks, and calls through this base type then reach
    // its version. The online streak and lucky draw checks are not virtual, so through this type
    // they keep the answers given here.
    virtual TriggerAnswer CheckAndTriggerClaimHours() { return {}; }
    virtual TriggerAnswer CheckAndTriggerDailyTasks() { return {}; }
    TriggerAnswer CheckAndTriggerLuckyDraw() { return {}; }
    bool CheckAndTriggerSevenDayRewards() { return false; }
    virtual bool IsTriggeredDailyTasks() const { return false; }
    bool IsTriggeredLuckyDraw() const { return false; }
    virtual bool CanShowSevenDaysReward() const { return false; }
    virtual bool CanClaimSevenDaysRewards() const { return false; }
    virtual int SevenDaysRewardType() const { return 0; }

private:
    engine::Ref<PlayerDailyRewardsData> _data;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
