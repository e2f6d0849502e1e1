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

class DailyTasksTimer : public FeatureTimerOf<IDailyTasksUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IDailyTasksUI& ui) override;
};

class IDailyBattlePassUI {
public:
    virtual ~IDailyBattlePassUI() = default;
    virtual void SetupDailyBattlePass() = 0;
    virtual void UpdateCurrentDailyBattlePassToResetRewards(double time) = 0;
    virtual void UpdateCurrentDailyBattlePassToResetQuests(double time) = 0;
};

/// Its pass is dormant: nobody makes one, and the pass's windows look whether there is one.
class DailyBattlePassTimer : public FeatureTimerOf<IDailyBattlePassUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IDailyBattlePassUI& ui) override;
};

class ILuckyDrawNewUI {
public:
    virtual ~ILuckyDrawNewUI() = default;
    virtual void SetUpVisualLuckyDrawNew() = 0;
    virtual void UpdateCurrentLuckyDrawNew(double time) = 0;
    virtual void UpdateCurrentLuckyDrawNewAds(double time) = 0;
};

class LuckyDrawNewTimer : public FeatureTimerOf<ILuckyDrawNewUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(ILuckyDrawNewUI& ui) override;
};

class IOnlineStreakUI {
public:
    virtual ~IOnlineStreakUI() = default;
    virtual void SetUpVisualOnlineStreak() = 0;
    virtual void UpdateCurrentOnlineStreak(double time) = 0;
};

class OnlineStreakTimer : public FeatureTimerOf<IOnlineStreakUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IOnlineStreakUI& ui) override;
};

class ISevenDaysRewardUI {
public:
    virtual ~ISevenDaysRewardUI() = default;
    virtual void SetupSevenDaysReward() = 0;
    virtual void UpdateCurrentSevenDaysReward(double time) = 0;
};

/// Stops by itself when the last day has been claimed.
class SevenDaysRewardTimer : public FeatureTimerOf<ISevenDaysRewardUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(ISevenDaysRewardUI& ui) override;
};

class IClaimHoursTimerUI {
public:
    virtual ~IClaimHoursTimerUI() = default;
    virtual void SetUpVisualClaimHours(bool canClaim) = 0;
    virtual void UpdateCurrentClaimHours(double time) = 0;
};

/// Of one reward that refills. It always runs.
class ClaimHoursTimer : public FeatureTimerOf<IClaimHoursTimerUI> {
public:
    explicit ClaimHoursTimer(const ClaimHoursConfigItem& configItem);
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IClaimHoursTimerUI& ui) override;
    void Push(bool isNew);

    int _id;
    bool _canClaim = false;  ///< as the windows were last told
};

class IReturnRewardTimerUI {
public:
    virtual ~IReturnRewardTimerUI() = default;
    virtual void SetupReturnRewardVisual() = 0;
    virtual void UpdateCurrentReturnRewardTime(double time) = 0;
};

/// Opens the days of a comeback. At its end it hides the home screen's button and stops.
class ReturnRewardTimer : public FeatureTimerOf<IReturnRewardTimerUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IReturnRewardTimerUI& ui) override;
    void Push();
};

class ITacticalUI {
public:
    virtual ~ITacticalUI() = default;
    virtual void SetUpTacticalWatchAds() = 0;
    virtual void UpdateTacticalWatchAds(double remainTime) = 0;
};

/// Until the next ad for a tactical chest.
class TacticalTimer : public FeatureTimerOf<ITacticalUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(ITacticalUI& ui) override;

    bool _isCanWatchByTimeCondition = false;  ///< as the windows were last told
};

}  // namespace Runtime
