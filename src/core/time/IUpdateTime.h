#pragma once

namespace Runtime {

/// Something that wants a call every frame. Register it with the TimeManager.
class IUpdateTime {
public:
    virtual ~IUpdateTime() = default;
    virtual void UpdateTime(float deltaTime) = 0;
};

}  // namespace Runtime
