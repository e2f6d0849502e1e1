// Guests who use what they bought against the zombies.
#include "core/types/TypeExtensions.h"
#include "core/util/CollectionExtensions.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
#include "gameplay/objects/Thrower.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

/// The walk that a food leads to; WalkAway for food that is eaten.
static GuestStateType WalkFor(FoodType food) {
    if (FoodTypeExtensions::IsThrowToZombie(food)) return GuestStateType::WalkToThrowForAttackEnemy;
    if (FoodTypeExtensions::IsThrowByThrower(food)) return GuestStateType::WalkToThrower;
    if (FoodTypeExtensions::IsUsedToShootZombie(food)) return GuestStateType::WalkToShootForAttackEnemy;
    if (FoodTypeExtensions::IsSacrificed(food)) return GuestStateType::WalkToSacrificeFood;
    return GuestStateType::WalkAway;
}

Task<bool> OrderProcessManager::GoAttacking(Ref<Guest> guest, Ref<GuestProducedOrder> item) {
    const GuestStateType walk = WalkFor(guest->OrderedFoodType);
    if (walk == GuestStateType::WalkAway) co_return false;
    // Each place is reserved before its runners are waited for: the next guest may be served meanwhile.
    if (walk == GuestStateType::WalkToThrower) {
        const Ref<Thrower> thrower = _stage->TryGetAvailableThrower();
        if (!thrower) co_return false;
        guest->SetTarget(thrower);
        if (!thrower->Paths().empty())
            co_await CollectionExtensions::GetRandomFromList(thrower->Paths())->SpawnCharacterAsync(guest);
    } else {
        const bool fights = walk != GuestStateType::WalkToSacrificeFood;
        const Ref<ThrowToEnemyPoint> place =
            _stage->TryGetAvailablePointToAttackZombie(guest->object().position(), _stage->IsInEventOffer(), fights);
        if (!place) co_return false;
        guest->SetGuestProduced(item);
        guest->SetTarget(place);
        // While the big target stands everybody aims at it, and runners would pile up unharmed.
        if (fights && !_stage->Map()->HasStandingTarget()) co_await SetCharacterTargetsForGuest(guest, place);
    }
    // Runners pay the event's rank, which the prices of other stages would swamp.
    const RunnerTargets& runners = guest->CharacterGoOnPathTargets;
    if (!runners.empty() && _stage->IsInEventOffer()) runners.front()->SetTarget(item->price);
    run(guest->ChangeToState(walk));
    co_return true;
}

Task<> OrderProcessManager::SetCharacterTargetsForGuest(Ref<Guest> guest, Ref<ThrowToEnemyPoint> point) {
    if (point->GoPaths().empty()) co_return;
    const Ref<CharacterGoOnPathMap> picked = CollectionExtensions::GetRandomFromList(point->GoPaths());
    if (picked->LimitSpawn() <= 0) co_return co_await picked->SpawnCharacterAsync(guest);

    guest->ClearCharacterTargets();
    const int wanted = engine::Random::range(2, 4);
    const auto missing = [&] { return wanted - int(guest->CharacterGoOnPathTargets.size()); };
    for (const Ref<CharacterGoOnPathMap>& path : point->GoPaths()) path->FindTargetsAsync(*guest, missing());
    do {  // another guest may take them first
        co_await picked->SpawnCharacterAsync(true, missing());
        picked->FindTargetsAsync(*guest, missing());
    } while (guest->CharacterGoOnPathTargets.empty());
}

}  // namespace Runtime
