#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

/// Times are seconds that are left.
class IPVPArenaUI {
public:
    virtual ~IPVPArenaUI() = default;
    virtual void SetUpArenaVisual() {}  ///< at first, and every second while a new day or season is unsettled
    virtual void SetUpMasterPoint() {}  ///< at first, and when the milestones start anew
    virtual void UpdateMasterPointResetTimer(double) {}
    virtual void UpdateArenaDailyResetTimer(double) {}
    virtual void UpdateArenaSeasonResetTimer(double) {}
};

/// Announces new days and seasons, which the lobby then settles, and starts the master points anew.
class PVPArenaTimer : public FeatureTimerOf<IPVPArenaUI> {
public:
    void CheckAndInitialize() override;

private:
    void Welcome(IPVPArenaUI& ui) override;
    void Tick() override;
};

}  // namespace Runtime
