#pragma once
#include <vector>

#include "core/types/ActorStates.h"
#include "gameplay/actors/StateManager.h"

namespace Runtime {

class CarGuest;
class Guest;

using GuestStates = std::vector<engine::Ref<BaseState<GuestStateType>>>;

/// Waiting, ordering, walking: what every guest on foot does.
GuestStates MakeGuestStates(Guest& guest);
/// Attacking zombies with the food it bought.
GuestStates MakeGuestAttackStates(Guest& guest);
GuestStates MakeCarStates(CarGuest& car);

}  // namespace Runtime
