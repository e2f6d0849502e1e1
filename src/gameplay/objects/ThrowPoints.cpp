/*
 * Decides what a guest does on arriving at an attack place, and whether that place has anything to
 * attack. The state in which the guest walked here selects the action, so it must be set before
 * the arrival.
 */
#include "gameplay/objects/ThrowPoints.h"

#include "core/util/FieldLists.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/points/GuestMovePoints.h"

namespace Runtime {

COMPONENT(ThrowToEnemyPoint);
COMPONENT(Thrower);

void ThrowToEnemyPoint::describe(engine::Fields<ThrowToEnemyPoint>& f) {
    FIELD_LIST(ThrowToEnemyPoint, _endPoint, _mapPaths)
}

void Thrower::describe(engine::Fields<Thrower>& f) { FIELD_LIST(Thrower, _endPoint) }

// One path with zombies is enough; with no paths listed the answer is false.
bool ThrowToEnemyPoint::IsAvailable() const {
    return std::any_of(_mapPaths.begin(), _mapPaths.end(), [](const auto& path) { return path->HasZombies(); });
}

void ThrowToEnemyPoint::ProcessWhenReach(BaseCharacter& character) {
    auto* guest = dynamic_cast<Guest*>(&character);
    if (!guest) return;
    switch (guest->CurrentState()) {
        case GuestStateType::WalkToShootForAttackEnemy:
            return run(guest->ChangeToState(GuestStateType::ShootEnemy));
        case GuestStateType::WalkToThrowForAttackEnemy:
            return run(guest->ChangeToState(GuestStateType::ThrowItemToEnemy));
        case GuestStateType::WalkToSacrificeFood:
            return run(guest->ChangeToState(GuestStateType::SacrificeFood));
        // A guest that arrives in another state has no attack to make and is sent on to the end
        // point.
        default:
            guest->SetTarget(_endPoint);
            run(guest->ChangeToState(GuestStateType::WalkAway));
    }
}

}  // namespace Runtime
