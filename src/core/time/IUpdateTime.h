#pragma once

namespace Runtime {

/// Something that wants a call every frame. Register it with the TimeManager.
class IUpdateTime {
public:
    virtual ~IUpdateTime() = default;
    virtual void UpdateTime(float deltaTime) = 0;
    /// Before that call, when much more time has passed than it tells: the device slept, or somebody set its clock.
    virtual void OnClockJumped() {}
};

}  // namespace Runtime
