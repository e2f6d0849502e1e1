// Guests who use what they bought against the zombies.
#include "core/types/TypeExtensions.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/objects/ThrowPoints.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

/// The walk that a food leads to; WalkAway for food that is eaten.
static GuestStateType WalkFor(FoodType food) {
    if (FoodTypeExtensions::IsThrowToZombie(food)) return GuestStateType::WalkToThrowForAttackEnemy;
    if (FoodTypeExtensions::IsUsedToShootZombie(food)) return GuestStateType::WalkToShootForAttackEnemy;
    return GuestStateType::WalkAway;
}

engine::Task<bool> OrderProcessManager::GoAttacking(engine::Ref<Guest> guest, engine::Ref<GuestProducedOrder> item) {
    const GuestStateType walk = WalkFor(guest->OrderedFoodType);
    if (walk == GuestStateType::WalkAway) co_return false;
    const engine::Ref<ThrowToEnemyPoint> place =
        _stage->TryGetAvailablePointToAttackZombie(guest->object().position(), false, true);
    if (!place) co_return false;
    guest->SetGuestProduced(item);
    guest->SetTarget(place);
    co_await guest->ChangeToState(walk);
    co_return true;
}

}  // namespace Runtime
