#include "gameplay/actors/GuestHoldItem.h"

#include "core/util/FieldLists.h"

namespace Runtime {

COMPONENT(GuestHoldItem);
COMPONENT(GuestAnimationEventHolder);

void GuestHoldItem::describe(engine::Fields<GuestHoldItem>& f) {
    FIELD_LIST(GuestHoldItem, _flyTime, _muzzlePrefab, _projectilePrefab, _impactPrefab, _muzzleSfx, _impactSfx)
    OPTIONAL_LIST(GuestHoldItem, _spawnMuzzleTransform, _spawnBulletTransform)
}

}  // namespace Runtime
