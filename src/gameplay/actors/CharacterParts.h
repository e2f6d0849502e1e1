#pragma once
#include <functional>

#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Animator;
}

namespace Runtime {

// Small things that go with actors.

/// A vehicle on which a worker stands.
class CharacterRider : public engine::Component {
public:
    engine::Ref<engine::Object> visualCharacterTransform;  ///< where the worker's body goes
    engine::Ref<engine::Object> visualFoodTransform;       ///< where the carried food goes
    std::vector<engine::Ref<engine::Animator>> animators;

    static void describe(engine::Fields<CharacterRider>& f);
};

/// A vehicle on which a guest sits.
class GuestRider : public engine::Component {
public:
    const engine::Ref<engine::Object>& VisualCharacterTransform() const { return visualCharacterTransform; }

    FIELDS(GuestRider, visualCharacterTransform)

private:
    engine::Ref<engine::Object> visualCharacterTransform;
};

/// A figure that only decorates the stage. Those of one stage move out of step.
class CharacterEnvironment : public engine::Component {
public:
    void SetAnimation(const std::string& animation, float animationSpeed);

    void onEnable() override;
    void onDisable() override;
    static void describe(engine::Fields<CharacterEnvironment>& f);

private:
    engine::Ref<engine::Animator> _animator;
    std::string _defaultAnim = "Idle";
    float _animationSpeed = 1;
    float _delayMin = 0.1f;
    float _delayMax = 1;
    engine::CancelSource _cts;
};

/// Passes events of an animation on to whoever owns the model.
class AnimationHolder : public engine::Component {
public:
    void PresentEffect() {
        if (presentEffect) presentEffect();
    }
    void OnEnd() {
        if (onEnd) onEnd();
    }

    std::function<void()> presentEffect;
    std::function<void()> onEnd;

    FIELDS(AnimationHolder)
    CALLS(AnimationHolder, PresentEffect, OnEnd)
};

/// A shadow that stays below its owner.
class ShadowFollower : public engine::Component {
public:
    engine::Ref<engine::Object> target;

    void onUpdate() override;
    FIELDS(ShadowFollower, target)
};

/// Shown while its worker sleeps.
class SleepEffect : public engine::Component {
public:
    FIELDS(SleepEffect)
};

}  // namespace Runtime
