#pragma once

namespace Runtime {

/// A component of a stage that is set up when the stage is built.
class IShouldInitialize {
public:
    virtual ~IShouldInitialize() = default;
    virtual void Initialize() = 0;
};

/// A component of a stage that must undo something when the stage ends.
class IShouldDeInitialize {
public:
    virtual ~IShouldDeInitialize() = default;
    virtual void DeInitialize() = 0;
};

/// A point that a bought upgrade opens.
class ICanTriggered {
public:
    virtual ~ICanTriggered() = default;
    virtual void Trigger(bool fireEvent) = 0;
};

}  // namespace Runtime
