/*
 * Plays a shot in three steps: muzzle effect, projectile, impact. StartShootingAsync doesn't wait
 * for the two effects but does wait for the flight, so its end tells the caller that the
 * projectile has landed. Projectile and effects are rented from the pool, and an item without a
 * projectile goes straight to the impact.
 */
#include "gameplay/actors/GuestHoldItem.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/util/FieldLists.h"
#include "engine/number/Random.h"
#include "engine/render/Particles.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

static void PlaySound(const SoundItemSetting& sound) {
    // A rateMute of 0.25 drops draws above 0.75, about one in four; 0 drops none.
    if (sound.sfx.empty() || engine::Random::range(0.f, 1.f) > 1 - sound.rateMute) return;
    run(Get<AudioManager>().PlaySfx(sound.sfx, AudioEnvironmentType::Home, sound.volume));
}

COMPONENT(GuestHoldItem);
COMPONENT(GuestAnimationEventHolder);

void GuestHoldItem::describe(engine::Fields<GuestHoldItem>& f){
    FIELD_LIST(GuestHoldItem, _flyTime, _muzzlePrefab, _projectilePrefab, _impactPrefab, _muzzleSfx, _impactSfx)
        OPTIONAL_LIST(GuestHoldItem, _spawnMuzzleTransform, _spawnBulletTransform)}

Task<> GuestHoldItem::StartShootingAsync(Ref<engine::Object> rotateTransform, vec3 target) {
    run(SpawnMuzzleAsync(rotateTransform, target));
    if (!_projectilePrefab.empty() && _spawnBulletTransform && rotateTransform) {
        PoolManager& pool = Get<PoolManager>();
        const Ref<engine::Object> projectile = co_await pool.Rent(_projectilePrefab, true, destroyToken());
        projectile->setPosition(_spawnBulletTransform->position());
        projectile->setRotation(rotateTransform->rotation());
        // A pooled projectile may still have the particles of its last flight, so they are started
        // afresh.
        for (const Ref<engine::Particles>& particles : projectile->findAllBelow<engine::Particles>(false)) {
            particles->stop();
            particles->play();
        }
        // The target is a fixed point; the projectile does not follow an enemy that moves on.
        co_await tweenPosition(projectile, target, _flyTime);
        pool.Return(projectile);
    }
    run(SpawnImpactAsync(std::move(rotateTransform), target));
}

Task<> GuestHoldItem::SpawnMuzzleAsync(Ref<engine::Object> rotateTransform, vec3) {
    if (!_muzzlePrefab.empty() && _spawnMuzzleTransform && rotateTransform) {
        const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(_muzzlePrefab, true, destroyToken());
        effect->setPosition(_spawnMuzzleTransform->position());
        effect->setRotation(rotateTransform->rotation());
    }
    // Outside the check, so an item without a muzzle effect can still be heard.
    PlaySound(_muzzleSfx);
}

Task<> GuestHoldItem::SpawnImpactAsync(Ref<engine::Object> rotateTransform, vec3 target) {
    // Unlike at the muzzle, no effect also means no sound.
    if (_impactPrefab.empty() || !rotateTransform) co_return;
    const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(_impactPrefab, true, destroyToken());
    effect->setPosition(target);
    effect->setRotation(rotateTransform->rotation());
    PlaySound(_impactSfx);
}

}  // namespace Runtime
