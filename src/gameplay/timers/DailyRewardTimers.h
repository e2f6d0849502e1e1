#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

struct ClaimHoursConfigItem;

// Times are seconds that are left.

class IDailyTasksUI {
public:
    virtual ~IDailyTasksUI() = default;
    virtual void SetupDailyTasks() = 0;
    virtual void UpdateCurrentDailyTasksToReset(double time) = 0;
    virtual void UpdateCurrentWeeklyTasksToReset(double time) = 0;
};

class DailyTasksTimer : public FeatureTimerOf<IDailyTasksUI> {};

class IDailyBattlePassUI {
public:
    virtual ~IDailyBattlePassUI() = default;
    virtual void SetupDailyBattlePass() = 0;
    virtual void UpdateCurrentDailyBattlePassToResetRewards(double time) = 0;
    virtual void UpdateCurrentDailyBattlePassToResetQuests(double time) = 0;
};

/// Its pass is dormant: nobody makes one, and the pass's windows look whether there is one.
class DailyBattlePassTimer : public FeatureTimerOf<IDailyBattlePassUI> {};

class ILuckyDrawNewUI {
public:
    virtual ~ILuckyDrawNewUI() = default;
    virtual void SetUpVisualLuckyDrawNew() = 0;
    virtual void UpdateCurrentLuckyDrawNew(double time) = 0;
    virtual void UpdateCurrentLuckyDrawNewAds(double time) = 0;
};

class LuckyDrawNewTimer : public FeatureTimerOf<ILuckyDrawNewUI> {};

class IOnlineStreakUI {
public:
    virtual ~IOnlineStreakUI() = default;
    virtual void SetUpVisualOnlineStreak() = 0;
    virtual void UpdateCurrentOnlineStreak(double time) = 0;
};

class OnlineStreakTimer : public FeatureTimerOf<IOnlineStreakUI> {};

class ISevenDaysRewardUI {
public:
    virtual ~ISevenDaysRewardUI() = default;
    virtual void SetupSevenDaysReward() = 0;
    virtual void UpdateCurrentSevenDaysReward(double time) = 0;
};

class SevenDaysRewardTimer : public FeatureTimerOf<ISevenDaysRewardUI> {};

class IClaimHoursTimerUI {
public:
    virtual ~IClaimHoursTimerUI() = default;
    virtual void SetUpVisualClaimHours(bool canClaim) = 0;
    virtual void UpdateCurrentClaimHours(double time) = 0;
};

class ClaimHoursTimer : public FeatureTimerOf<IClaimHoursTimerUI> {
public:
    explicit ClaimHoursTimer(const ClaimHoursConfigItem&) {}
};

class IReturnRewardTimerUI {
public:
    virtual ~IReturnRewardTimerUI() = default;
    virtual void SetupReturnRewardVisual() = 0;
    virtual void UpdateCurrentReturnRewardTime(double time) = 0;
};

class ReturnRewardTimer : public FeatureTimerOf<IReturnRewardTimerUI> {};

}  // namespace Runtime
