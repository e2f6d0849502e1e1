/*
 * Puts the effects and sounds of one weapon into the scene. The spawn methods lead to PlaceTurned,
 * which places an effect and then turns and scales it; those bound to a point on the model go
 * through PlaceAtPoint first. Shoot also takes care of its effect afterwards: it flies the bullet
 * to the target and returns it to the pool.
 */
#include "looting/fighters/LootingWeaponHolder.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/objects/FightEffects.h"
#include "looting/fighters/BattleEffects.h"

namespace Runtime::Looting {

using engine::Object;
using engine::quat;
using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;

COMPONENT(LootingWeaponHolder);

namespace {

// The address comes by value, so that the coroutine owns the string while it is suspended.
Task<Ref<Object>> PlaceTurned(std::string address, vec3 position, quat rotation, float scale, Token token) {
    if (address.empty()) co_return nullptr;
    const Ref<Object> effect = co_await PlaceEffect(address, position, token);
    effect->setRotation(rotation);
    // Multiplies the scale that the effect has already: 0.5 with a factor of 2 ends at 1.
    effect->setLocalScale(effect->localScale() * scale);
    co_return effect;
}

Task<Ref<Object>> PlaceAtPoint(const std::string& address, const Ref<Object>& point, quat rotation, float scale,
                               Token token) {
    // The position is read at the call, so a weapon that moves while the effect loads doesn't
    // shift it.
    return point ? PlaceTurned(address, point->position(), rotation, scale, token) : Task<Ref<Object>>();
}

void PlayWeaponSound(const SoundItemSetting& sound, AudioEnvironmentType env, float factor) {
    // Not awaited, so the effect needn't wait for the sound. A factor of 0.5 on a volume of 0.8
    // plays at 0.4.
    if (!sound.sfx.empty()) engine::run(Get<AudioManager>().PlaySfx(sound.sfx, env, factor * sound.volume));
}

}  // namespace

void LootingWeaponHolder::describe(engine::Fields<LootingWeaponHolder>& f){
    FIELD_LIST(LootingWeaponHolder, _isRangedWeapon, _showDefaultImpact, _bulletFlyDuration, _offsetAttackX,
               _offsetAttackY, _muzzlePrefab, _projectilePrefab, _impactPrefab, _environmentImpactPrefab, _muzzleSfx,
               _impactSfx) OPTIONAL_LIST(LootingWeaponHolder, _spawnMuzzleTransform, _spawnBulletTransform,
                                         _spawnEnvironmentImpactTransform)}

Task<> LootingWeaponHolder::SpawnMuzzleAsync(quat rotation, Token token, AudioEnvironmentType env, float scale,
                                             float scaleSound) {
    // Depends on neither prefab nor point, so a weapon without a flash can still be heard.
    PlayWeaponSound(_muzzleSfx, env, scaleSound);
    co_await PlaceAtPoint(_muzzlePrefab, _spawnMuzzleTransform, rotation, scale, token);
}

Task<Ref<Object>> LootingWeaponHolder::SpawnBulletAsync(quat rotation, Token token, float scale) {
    return PlaceAtPoint(_projectilePrefab, _spawnBulletTransform, rotation, scale, token);
}

// The flight lasts 0.25 s at speedUp 1 and 0.125 s at 2, with the default duration. speedUp must
// not be 0, and a later change doesn't touch a bullet in the air.
Task<> LootingWeaponHolder::Shoot(quat rotation, vec3 target, float speedUp, Token token) {
    const Ref<Object> bullet = co_await SpawnBulletAsync(rotation, token);
    if (!bullet) co_return;
    // Without the token, so that it comes back from a fight that was broken off, too.
    co_await engine::tweenPosition(bullet, target, _bulletFlyDuration / speedUp).easing(engine::Easing::Linear);
    Get<PoolManager>().Return(bullet);
    // Only now, with the bullet back in its pool, does the caller learn of a cancelled fight.
    token.throwIfCancelled();
}

Task<> LootingWeaponHolder::SpawnImpactsAsync(quat rotation, vec3 impactPosition, Token token, AudioEnvironmentType env,
                                              float scale, float scaleSound) {
    PlayWeaponSound(_impactSfx, env, scaleSound);
    // The default explosion waits until this one is placed, and keeps scale 1 whatever was asked
    // for.
    co_await PlaceTurned(_impactPrefab, impactPosition, rotation, scale, token);
    if (_showDefaultImpact)
        co_await PlaceTurned(BattleEffects::TARGET_HIT_EXPLOSION, impactPosition, rotation, 1, token);
}

Task<> LootingWeaponHolder::SpawnEnvironmentImpactAsync(quat rotation, Token token) {
    co_await PlaceAtPoint(_environmentImpactPrefab, _spawnEnvironmentImpactTransform, rotation, 1, token);
}

}  // namespace Runtime::Looting
