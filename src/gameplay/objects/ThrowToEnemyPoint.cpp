/*
 * Receives guests at an attack place and tells whether it is worth sending them there. The guest's
 * walking state picks what happens on arrival: the three attack walks lead to their actions, and
 * other states lead away to the end point.
 */
#include "gameplay/objects/ThrowToEnemyPoint.h"

#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/points/GuestMovePoints.h"

namespace Runtime {

COMPONENT(ThrowToEnemyPoint);

void ThrowToEnemyPoint::describe(engine::Fields<ThrowToEnemyPoint>& f) {
    FIELD_LIST(ThrowToEnemyPoint, _endPoint, _mapPaths, _goPaths)
}

// A place with go paths is available even when nobody runs on them, because runners can be spawned
// for the guest.
bool ThrowToEnemyPoint::IsAvailable() const {
    return !_goPaths.empty() || std::ranges::any_of(_mapPaths, [](const auto& path) { return path->HasZombies(); });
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
        default:
            guest->WalkAwayTo(_endPoint);
    }
}

}  // namespace Runtime
