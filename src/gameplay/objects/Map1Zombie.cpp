/*
 * Turns a tap into a payment and a hidden zombie, and shows the zombie again at a respawn point.
 * Click and Respawn flip the same flag by exchange, so a second tap or a second arrival changes
 * nothing. Only the visual is switched off.
 */
#include "gameplay/objects/Map1Zombie.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/resources/ResourceData.h"
#include "core/util/Constants.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime {

using engine::vec3;

COMPONENT(Map1Zombie);

void Map1Zombie::describe(engine::Fields<Map1Zombie>& f) { FIELD_LIST(Map1Zombie, _visual, _path, _respawnPoints); }

void Map1Zombie::onUpdate() {
    if (!_isKilled) return;
    // Both positions are projected onto the path, so a respawn point may lie beside it and still
    // match within 0.5.
    const vec3 here = _path->nearestPoint(object().position());
    for (const engine::Ref<engine::Object>& point : _respawnPoints)
        if (glm::distance(here, _path->nearestPoint(point->position())) <= 0.5f) return Respawn();
}

void Map1Zombie::Respawn() {
    if (std::exchange(_isKilled, false)) _visual->setActive(true);
}

void Map1Zombie::Click() {
    if (std::exchange(_isKilled, true)) return;
    _visual->setActive(false);
    run(Get<AudioManager>().PlaySfx(SoundIds::CHARACTER_ZOMBIE_HURT));
    run(SpawnEffect(object().position()));
    run(PlaceEffect(PrefabKeys::PREFAB_BLOOD, object().position(), destroyToken()));
}

// The position is a copy taken at the tap, so the payment appears there although the zombie has
// walked on.
engine::Task<> Map1Zombie::SpawnEffect(vec3 position) {
    co_await PlaceEffect(PrefabKeys::PREFAB_NEW_BOX_APPEAR, position, destroyToken());
    PayForZombie({ResourceType::GivingGold, 0, Constants::ZOMBIE_GIVING_GOLD}, position);
}

}  // namespace Runtime
