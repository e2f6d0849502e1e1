#pragma once
#include "engine/scene/Object.h"

namespace Runtime {

class BaseCharacter;
class Pet;

/// A place or an actor that others walk to. What happens on arrival is its own affair.
class ITarget {
public:
    using SceneInterface = void;
    virtual ~ITarget() = default;

    /// Where actors walk, and what they face there.
    virtual engine::Object& Transform() const = 0;
    /// An actor has arrived; called once for each walk.
    virtual void ProcessWhenReach(BaseCharacter&) {}
    /// False when the pet is to wait for the main character.
    virtual bool ProcessWhenReach(Pet&) { return false; }
    /// An actor has chosen this target.
    virtual void SetSelected(engine::Object&) {}
    /// The actor that had chosen it has chosen another one.
    virtual void UnSelect() {}
};

/// A target that is a thing of the stage and stands where its object stands.
class TargetPoint : public engine::Component, public ITarget {
public:
    engine::Object& Transform() const override { return object(); }
    using ITarget::ProcessWhenReach;
};

/// A place where an actor spends time on a task.
class IShouldProcess {
public:
    using SceneInterface = void;
    virtual ~IShouldProcess() = default;

    virtual void ProccessWhenFinished(BaseCharacter& character) = 0;
    virtual float GetProcessTime(BaseCharacter& character) = 0;  ///< seconds
};

}  // namespace Runtime
