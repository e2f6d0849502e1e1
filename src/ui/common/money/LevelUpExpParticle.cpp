/*
 * Flies stars to the hero's level display and returns itself to the pool after the last one.
 * InitData sets up and starts the flight; the target hears only of its end, never of an amount.
 */
#include "ui/common/money/LevelUpExpParticle.h"

#include <algorithm>

#include "core/assets/PoolManager.h"
#include "engine/controls/Emitter.h"
#include "looting/ui/LootingPlayerInfoControl.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;

COMPONENT(LevelUpExpParticle);

void LevelUpExpParticle::describe(engine::Fields<LevelUpExpParticle>& f) {
    f.field<&LevelUpExpParticle::_particleImage>("_particleImage");
}

void LevelUpExpParticle::InitData(const BigInt& value, engine::vec3 spawnPosition, Ref<LootingPlayerInfoControl> target,
                                  Ref<PoolManager> poolManager) {
    constexpr int MostStars = 100;  // one for each point, but thousands would only hide the screen
    _poolManager = poolManager;
    _target = target;
    // The emitter is switched off first and on again last, so that it starts with the new target,
    // count and place.
    _particleImage->object().setActive(false);
    _particleImage->attractorEnabled = true;
    _particleImage->attractorTarget = target ? target->ParticleTarget() : nullptr;
    // Clamping comes before the conversion, so a huge value can't overflow the int: 250 gives 100
    // stars and -3 gives none.
    _particleImage->count = std::clamp<BigInt>(value, 0, MostStars).toInt32();
    object().setLocalPosition(spawnPosition);
    _particleImage->object().setActive(true);
}

void LevelUpExpParticle::OnLastParticleFinished() {
    // Clearing both references first makes a repeated call harmless, and OnParticleStop then has
    // no target left to tell.
    if (const auto target = std::exchange(_target, nullptr)) target->TriggerWhenLastParticleFinished();
    if (const auto pool = std::exchange(_poolManager, nullptr)) pool->Return(&object());
}

void LevelUpExpParticle::OnParticleStop() {
    if (_target) _target->TriggerWhenParticleStop();
}

}  // namespace Runtime
