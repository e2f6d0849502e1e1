/*
 * Puts a timer on the game's clock once, counts its interval down frame by frame and calls Tick
 * when it has run out.
 */
#include "gameplay/timers/FeatureTimer.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"

namespace Runtime {

void FeatureTimer::Start(std::optional<float> wait) {
    if (_isInitialized) return;
    _isInitialized = true;
    if (wait) _currentTime = *wait;
    Get<TimeManager>().RegisterUpdateTime(engine::Ref<IUpdateTime>(this));
}

void FeatureTimer::DeInitialize() {
    if (!_isInitialized) return;
    _isInitialized = false;
    Get<TimeManager>().UnRegisterUpdateTime(engine::Ref<IUpdateTime>(this));
}

bool FeatureTimer::RunIf(bool isActive) {
    if (isActive)
        Start();
    else
        DeInitialize();
    return isActive;
}

void FeatureTimer::UpdateTime(float deltaTime) {
    if (!_isInitialized) return;
    if (_currentTime > 0) {
        _currentTime -= deltaTime;
        if (_currentTime > 0 || !LooksAsItRunsOut()) return;
    }
    // The overshoot is dropped: with 0.1 left, a frame of 0.3 gives -0.2, yet the next wait is a
    // full Interval().
    _currentTime = Interval();
    Tick();
}

}  // namespace Runtime
