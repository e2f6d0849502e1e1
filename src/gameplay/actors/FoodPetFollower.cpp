/*
 * Registers a follower with three described fields; its DeInitialize and UpdateTime do nothing, so
 * calling them changes no state.
 */
#include "gameplay/actors/FoodPetFollower.h"

#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/Character.h"

namespace Runtime {

COMPONENT(FoodPetFollower);

void FoodPetFollower::describe(engine::Fields<FoodPetFollower>& f) {
    FIELD_LIST(FoodPetFollower, _rotateSpeed, visual, animators)
}

void FoodPetFollower::DeInitialize() {}
void FoodPetFollower::UpdateTime(float) {}

}  // namespace Runtime
