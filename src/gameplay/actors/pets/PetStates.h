#pragma once
#include <vector>

#include "core/types/ActorStates.h"
#include "gameplay/actors/StateManager.h"

namespace Runtime {

/// All states of a pet. They move it, show it and tell its target when it has arrived; what comes next is decided by
/// the pet and by the places it reaches.
std::vector<engine::Ref<PetBaseState<PetStateType>>> MakePetStates(Pet& pet);

}  // namespace Runtime
