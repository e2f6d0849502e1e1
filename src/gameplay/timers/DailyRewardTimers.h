/*
 * Pairs the timers of daily and returning rewards with the interfaces their windows implement. A
 * timer knows its window only through that interface, so it needs nothing of the window's own
 * type. Where Welcome is overridden, it brings a window to a defined state: first the setup, where
 * there is one to call, then zero for the times, to stand until real ones are passed in.
 */
#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Declared only, which is enough for a constructor that takes it by reference.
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
    // Setup goes before the times, so that whatever it draws can't cover the figures written after
    // it. Both the daily and the weekly clock start at 0.
    void Welcome(IDailyTasksUI& ui) override {
        ui.SetupDailyTasks();
        ui.UpdateCurrentDailyTasksToReset(0);
        ui.UpdateCurrentWeeklyTasksToReset(0);
    }
};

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

// Two clocks are reset here, one for the draw and one for its ads, so a window has to tell them
// apart.
class LuckyDrawNewTimer : public FeatureTimerOf<ILuckyDrawNewUI> {
    void Welcome(ILuckyDrawNewUI& ui) override {
        ui.SetUpVisualLuckyDrawNew();
        ui.UpdateCurrentLuckyDrawNew(0);
        ui.UpdateCurrentLuckyDrawNewAds(0);
    }
};

class IOnlineStreakUI {
public:
    virtual ~IOnlineStreakUI() = default;
    virtual void SetUpVisualOnlineStreak() = 0;
    virtual void UpdateCurrentOnlineStreak(double time) = 0;
};

class OnlineStreakTimer : public FeatureTimerOf<IOnlineStreakUI> {
    void Welcome(IOnlineStreakUI& ui) override {
        ui.SetUpVisualOnlineStreak();
        ui.UpdateCurrentOnlineStreak(0);
    }
};

class ISevenDaysRewardUI {
public:
    virtual ~ISevenDaysRewardUI() = default;
    virtual void SetupSevenDaysReward() = 0;
    virtual void UpdateCurrentSevenDaysReward(double time) = 0;
};

class SevenDaysRewardTimer : public FeatureTimerOf<ISevenDaysRewardUI> {
    void Welcome(ISevenDaysRewardUI& ui) override {
        ui.SetupSevenDaysReward();
        ui.UpdateCurrentSevenDaysReward(0);
    }
};

class IClaimHoursTimerUI {
public:
    virtual ~IClaimHoursTimerUI() = default;
    virtual void SetUpVisualClaimHours(bool canClaim) = 0;
    virtual void UpdateCurrentClaimHours(double time) = 0;
};

class ClaimHoursTimer : public FeatureTimerOf<IClaimHoursTimerUI> {
public:
    // The config item is accepted but not kept, so nothing in this class depends on how long it
    // lives.
    explicit ClaimHoursTimer(const ClaimHoursConfigItem&) {}

private:
    void Welcome(IClaimHoursTimerUI& ui) override {
        // A window starts out as not claimable, whatever the real state; a later call with true
        // has to open the claim.
        ui.SetUpVisualClaimHours(false);
        ui.UpdateCurrentClaimHours(0);
    }
};

class IReturnRewardTimerUI {
public:
    virtual ~IReturnRewardTimerUI() = default;
    virtual void SetupReturnRewardVisual() = 0;
    virtual void UpdateCurrentReturnRewardTime(double time) = 0;
};

class ReturnRewardTimer : public FeatureTimerOf<IReturnRewardTimerUI> {
    // Only the time is reset. SetupReturnRewardVisual isn't called here, so a window can't count
    // on it when it is welcomed.
    void Welcome(IReturnRewardTimerUI& ui) override { ui.UpdateCurrentReturnRewardTime(0); }
};

class ITacticalUI {
public:
    virtual ~ITacticalUI() = default;
    virtual void SetUpTacticalWatchAds() = 0;
    virtual void UpdateTacticalWatchAds(double remainTime) = 0;
};

/// Until the next ad for a tactical chest.
class TacticalTimer : public FeatureTimerOf<ITacticalUI> {
    // The window shows its ad part before it hears of a wait, and 0 stands for no wait at first.
    void Welcome(ITacticalUI& ui) override {
        ui.SetUpTacticalWatchAds();
        ui.UpdateTacticalWatchAds(0);
    }
};

}  // namespace Runtime
