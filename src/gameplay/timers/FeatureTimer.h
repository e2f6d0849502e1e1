#pragma once
#include <algorithm>
#include <vector>

#include "core/time/IUpdateTime.h"
#include "engine/base/Ref.h"

namespace Runtime {

/// A clock of a feature. While its feature runs it is registered with the game's clock, and every second it looks at
/// what has become of it.
class FeatureTimer : public engine::Shared, public IUpdateTime {
public:
    /// Looks at once, tells all windows, and starts or stops as the feature asks. Call it whenever that has changed.
    virtual void CheckAndInitialize() {}
    void DeInitialize();
    void UpdateTime(float deltaTime) final;
    void OnClockJumped() override { _currentTime = 0; }

protected:
    /// Registers with the clock, if it isn't. The first look comes after `wait` seconds, or when the last run had it
    /// due.
    void Start(std::optional<float> wait = {});
    /// Starts or stops, and answers `isActive`.
    bool RunIf(bool isActive);
    bool IsInitialized() const { return _isInitialized; }

    virtual float Interval() const { return 1; }
    /// In the frame in which the interval ends, not in the one after it.
    virtual bool LooksAsItRunsOut() const { return false; }
    virtual void Tick() {}

private:
    float _currentTime = 0;  // until the next look
    bool _isInitialized = false;
};

/// One that tells windows and cells about its feature as long as they are registered.
template <class UI>
class FeatureTimerOf : public FeatureTimer {
public:
    /// One that is registered already is only told again.
    void RegisterUI(engine::Ref<UI> ui) {
        if (std::find(_uIs.begin(), _uIs.end(), ui) == _uIs.end()) _uIs.push_back(ui);
        Welcome(*ui);
    }
    void UnregisterUI(const engine::Ref<UI>& ui) {
        const auto found = std::find(_uIs.begin(), _uIs.end(), ui);
        if (found != _uIs.end()) _uIs.erase(found);
    }
    const std::vector<engine::Ref<UI>>& UIs() const { return _uIs; }

protected:
    virtual void Welcome(UI&) {}  ///< tells a new one how things stand

    /// Windows may come and go while they are told; those that have gone hear no more.
    template <class Push>
    void PushToAll(Push push) {
        for (const engine::Ref<UI>& ui : std::vector(_uIs))
            if (ui && std::find(_uIs.begin(), _uIs.end(), ui) != _uIs.end()) push(*ui);
    }

private:
    std::vector<engine::Ref<UI>> _uIs;
};

}  // namespace Runtime
