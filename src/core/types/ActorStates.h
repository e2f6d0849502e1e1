/*
 * Fixed numbers for the states of workers, guests, pets and group vehicles, with predicates that
 * sort worker and pet states. The predicates depend on nothing but the value passed in. The worker
 * groups overlap: Idle is both available and stand-by, and WalkToIdle is both available and
 * walking, so they cannot replace one another.
 */
#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// What a worker of the stall world does. The fighters have states of their own.
ENUM(CharacterStateType, int32_t, Idle = 0, ProccessOrder = 2, ProduceFood = 3, WalkToProcessOrder = 4,
     WalkToProduceFood = 5, WalkToReceiveFood = 6, WalkToServeFood = 7, WalkToPlaceFood = 8, WalkToIdle = 9,
     IdleGoProduceFoodOnTravel = 10, IdleGoServeFoodOnTravel = 11, IdleGoPlaceFoodOnTravel = 12,
     IdleGoProcessOrderOnTravel = 13, IdleGoReceiveFoodOnStallOnTravel = 14, WalkToReceiveFoodAtStall = 15,
     WalkToCollectTip = 16)

ENUM(GuestStateType, int32_t, Idle = 0, IdleForOrder = 1, IdleForReceiveFood = 2, IdleInWaitingOrder = 3,
     IdleWaitToRemove = 4, ProduceFood = 5, WalkToThrowForAttackEnemy = 6, WalkToShootForAttackEnemy = 7,
     ThrowItemToEnemy = 8, ShootEnemy = 9, WalkToThrower = 10, WalkToSacrificeFood = 11, SacrificeFood = 12,
     WalkToWaitingOrder = 30, WalkToOrder = 31, WalkAway = 32, WalkForwardWhenIdleForOrder = 33,
     WalkForwardWhenIdleForReceiveFood = 34, IdleWaitToMoveCarNextWaitingPoint = 40, WalkToNextCarWaitingPoint = 41,
     WalkToReceiveFoodPoint = 42, WalkFree = 50)

ENUM(PetStateType, int32_t, Idle = 0, IdleWaitingForMain = 1, WalkToBringFood = 2, WalkToMain = 3, WalkToCollectTip = 4,
     GoThroughWallToBringFood = 5, GoThroughWallToMain = 6, GoThroughWallToCollectTip = 7, FlyToBringFood = 8,
     FlyToCollectTip = 9, FlyToMain = 10)

/// The trip of a vehicle that brings several guests.
ENUM(GroupGuestTravelState, int32_t, None = 0, MoveToTarget = 1, IdleWaitingGuest = 2, BackToStart = 3,
     SpawningGuest = 4)

struct CharacterStateTypeExtensions {
    using enum CharacterStateType;
    /// Free for a new task.
    static bool IsAvailable(CharacterStateType state) { return state == Idle || state == WalkToIdle; }
    // Counts work done on the spot too: a worker in ProduceFood passes here although IsAvailable
    // refuses it.
    static bool IsStandByState(CharacterStateType state) {
        return state == Idle || state == ProccessOrder || state == ProduceFood;
    }
    // The range runs from 4 to 9 and so depends on the order of the enum; WalkToReceiveFoodAtStall
    // is 15, outside it, and needs its own test.
    static bool IsWalkState(CharacterStateType state) {
        return (state >= WalkToProcessOrder && state <= WalkToIdle) || state == WalkToReceiveFoodAtStall;
    }
    static bool IsTravelState(CharacterStateType state) {
        return state == IdleGoServeFoodOnTravel || state == IdleGoPlaceFoodOnTravel;
    }
};

struct PetStateTypeExtensions {
    static bool IsAvailable(PetStateType state) {
        // Named one by one because the values 0, 1 and 3 are not adjacent: WalkToBringFood, which
        // is 2, must stay out.
        return state == PetStateType::Idle || state == PetStateType::IdleWaitingForMain ||
               state == PetStateType::WalkToMain;
    }
};

}  // namespace Runtime
