#pragma once
#include <functional>

#include "engine/scene/Component.h"

namespace Runtime::Looting {

// They stand beside a model's animator, where its clips' events arrive, and pass these on to the fighter.

/// Of heroes and zombies.
class CharacterBridgeAnimationEvent : public engine::Component {
public:
    std::function<void()> OnAttackHitAnimationEventCallback = [] {}, OnAttackCompletedAnimationEventCallback = [] {},
                          OnFinishedLoseAnimationCallback = [] {}, OnImpactSpawnedAnimationEventCallback = [] {};

    void OnImpactSpawn() { OnImpactSpawnedAnimationEventCallback(); }
    void OnAttackHit() { OnAttackHitAnimationEventCallback(); }
    void OnCompleteAttack() { OnAttackCompletedAnimationEventCallback(); }
    void OnFinishLose() { OnFinishedLoseAnimationCallback(); }

    FIELDS(CharacterBridgeAnimationEvent)
    CALLS(CharacterBridgeAnimationEvent, OnImpactSpawn, OnAttackHit, OnCompleteAttack, OnFinishLose)
};

class PetAnimationHolder : public engine::Component {
public:
    std::function<void()> onAttackHit = [] {}, onEndAttack = [] {};

    void OnAttackHit() { onAttackHit(); }
    void OnEndAttack() { onEndAttack(); }

    FIELDS(PetAnimationHolder)
    CALLS(PetAnimationHolder, OnAttackHit, OnEndAttack)
};

}  // namespace Runtime::Looting
