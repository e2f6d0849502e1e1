#pragma once
#include "engine/task/Task.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

/// Counts the time of playing and has it saved; now and then it saves to the cloud, too.
class OnlineTimer : public FeatureTimer {
public:
    void CheckAndInitialize() override;
    void OnClockJumped() override;

private:
    static constexpr float UPDATE_INTERVAL = 20;

    float Interval() const override { return UPDATE_INTERVAL; }
    void Tick() override;
    void CountInThisMode() const;
    bool ShouldSaveToCloud() const;
    static engine::Task<> AutoSaveAsync();

    float _delayAutoSave = 0;  ///< seconds; 0: never
};

}  // namespace Runtime
