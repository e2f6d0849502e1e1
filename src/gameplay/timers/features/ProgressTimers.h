#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Times are seconds that are left.

class IOnboardQuestTimerUI {
public:
    virtual ~IOnboardQuestTimerUI() = default;
    virtual void SetupOnboardQuestVisual() = 0;
    virtual void UpdateCurrentOnboardQuestTime(double time) = 0;  ///< negative after the end
};

/// Opens the days of a new player's quests. It runs on after their end.
class OnboardQuestTimer : public FeatureTimerOf<IOnboardQuestTimerUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IOnboardQuestTimerUI& ui) override;
};

class IIntervalActivityUI {
public:
    virtual ~IIntervalActivityUI() = default;
    virtual void SetupIntervalActivityTimer() = 0;  ///< an event has begun or ended
    virtual void UpdateIntervalActivityTimer(double time, double cooldown, bool isEventActive) = 0;
};

/// Starts the main game's activity events, one after the other, and announces their end. It never stops.
class IntervalActivityTimer : public FeatureTimerOf<IIntervalActivityUI> {
public:
    void CheckAndInitialize() override;

private:
    static constexpr bool IS_TYCOON = true;

    bool LooksAsItRunsOut() const override { return true; }
    void Tick() override;
    void Welcome(IIntervalActivityUI& ui) override { Tell(ui, true); }
    static void TryAutoTrigger();
    static void Tell(IIntervalActivityUI& ui, bool isNew);

    bool _wasEventActive = false;
};

}  // namespace Runtime
