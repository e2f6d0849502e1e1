/*
 * Moves an object straight towards the PetFollowTarget of the character it follows and turns its
 * visual the way it goes. Initialize registers it for the ticks and starts the walk animation,
 * SetFollowTarget gives it someone to follow, and DeInitialize ends both. Without a target a tick
 * does nothing.
 */
#include "gameplay/actors/pets/FoodPetFollower.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/MoveStates.h"

namespace Runtime {

COMPONENT(FoodPetFollower);

void FoodPetFollower::describe(engine::Fields<FoodPetFollower>& f) {
    FIELD_LIST(FoodPetFollower, _rotateSpeed, visual, animators)
}

void FoodPetFollower::Initialize() {
    Get<TimeManager>().RegisterUpdateTime(this);
    for (const engine::Ref<engine::Animator>& animator : animators) {
        animator->update(0);
        animator->play(Anim::WALK);
    }
}

void FoodPetFollower::SetFollowTarget(engine::Ref<Character> target) {
    FollowTarget = std::move(target);
    // Taken once here: a later change of the target's moveSpeed alters the steps but not the
    // animation.
    for (const engine::Ref<engine::Animator>& animator : animators)
        animator->speed = std::min(FollowTarget->moveSpeed, float(Constants::MAX_ANIM_SPEED));
}

void FoodPetFollower::DeInitialize() {
    Get<TimeManager>().UnRegisterUpdateTime(this);
    FollowTarget = nullptr;
}

void FoodPetFollower::UpdateTime(float deltaTime) {
    if (!FollowTarget) return;
    const engine::vec3 from = object().position();
    const engine::vec3 way = FollowTarget->PetFollowTarget().position() - from;
    const float left = glm::length(way);
    if (left < 1e-5f) return;
    if (Walking::FlatDistance(way, {}) >= 1e-5f)
        Walking::TurnTowards(*visual, {way.x, 0, way.z}, _rotateSpeed * deltaTime);
    const float step = FollowTarget->moveSpeed * deltaTime;
    // A step that would overshoot ends on the place itself: with 0.5 left, a step of 0.8 moves it
    // 0.5.
    object().setPosition(step >= left ? from + way : from + way * (step / left));
}

}  // namespace Runtime
