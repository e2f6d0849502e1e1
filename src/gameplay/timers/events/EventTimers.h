#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Times are seconds that are left.

class IMiniGameEventUI {
public:
    virtual ~IMiniGameEventUI() = default;
    virtual void SetupMiniGameEventVisual() = 0;
    virtual void UpdateMiniGameEventTime(double time) = 0;
    virtual void UpdateCurrentMiniGameEventToResetQuests(double time) = 0;
};

class IZombieHuntEventUI : public virtual IMiniGameEventUI {
public:
    virtual void UpdateZombieHuntVisualWaitingNextEvent(double remainTime) = 0;
};

/// What the timers of all mini events have in common.
class IMiniGameEventTimer : public FeatureTimerOf<IMiniGameEventUI> {
    void Welcome(IMiniGameEventUI& ui) override {
        ui.SetupMiniGameEventVisual();
        ui.UpdateMiniGameEventTime(0);
        ui.UpdateCurrentMiniGameEventToResetQuests(0);
    }
};

}  // namespace Runtime
