/*
 * Puts a food's item into a guest's hand and plays out a shot with it. The shot is one coroutine:
 * it starts the muzzle effect without waiting, waits for the projectile's flight and then starts
 * the impact. The last part turns an animation's end event into something a state can await.
 */
#include "gameplay/actors/guests/GuestHoldItem.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/ids/AssetKeys.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Particles.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime {

using engine::quat;
using engine::Ref;
using engine::Task;
using engine::vec3;

static void PlaySound(const SoundItemSetting& sound) {
    // With a rateMute of 0.3 the limit is 0.7, so draws above 0.7, about three in ten, stay
    // silent; at 0 no draw is left out.
    if (sound.sfx.empty() || engine::Random::range(0.f, 1.f) > 1 - sound.rateMute) return;
    run(Get<AudioManager>().PlaySfx(sound.sfx, AudioEnvironmentType::Home, sound.volume));
}

COMPONENT(GuestHoldItem);
COMPONENT(GuestAnimationEventHolder);

void GuestHoldItem::describe(engine::Fields<GuestHoldItem>& f) {
    FIELD_LIST(GuestHoldItem, _flyTime, _muzzlePrefab, _projectilePrefab, _impactPrefab, _muzzleSfx, _impactSfx);
    OPTIONAL_LIST(GuestHoldItem, _spawnMuzzleTransform, _spawnBulletTransform);
}

Task<Ref<GuestHoldItem>> GuestHoldItem::PutInto(Ref<engine::Object> holder, Runtime::FoodType foodType,
                                                engine::Token token) {
    Get<PoolManager>().ReturnChildren(*holder);
    const Ref<engine::Object> item =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetGuestHoldItem(foodType), true, token);
    item->setParent(holder.get(), false);
    item->setLocalPosition({});
    item->setLocalScale(1);
    item->setLocalRotation(engine::NoRotation);
    co_return item->get<GuestHoldItem>();
}

Task<> GuestHoldItem::StartShootingAsync(Ref<engine::Object> rotateTransform, vec3 target) {
    // Read once before the first wait, so muzzle, projectile and impact share one direction even
    // if the guest turns during the flight.
    const quat rotation = rotateTransform->rotation();
    run(SpawnMuzzleAsync(rotation));
    if (!_projectilePrefab.empty() && _spawnBulletTransform)
        co_await Fly(_spawnBulletTransform->position(), rotation, target);
    run(SpawnImpactAsync(rotation, target));
}

Task<> GuestHoldItem::Fly(vec3 start, quat rotation, vec3 target) {
    const Ref<engine::Object> projectile = co_await PlaceEffect(_projectilePrefab, start, destroyToken());
    projectile->setRotation(rotation);
    // A pooled projectile has flown before; its particles have to begin anew.
    for (const Ref<engine::Particles>& particles : projectile->findAllBelow<engine::Particles>(false)) {
        particles->stop();
        particles->play();
    }
    // The time is fixed, not the speed: at 0.3 s a target 3 units away is approached at 10 units
    // per second.
    co_await tweenPosition(projectile, target, _flyTime).easing(engine::Easing::Linear);
    Get<PoolManager>().Return(projectile);
}

Task<> GuestHoldItem::SpawnMuzzleAsync(quat rotation) {
    if (!_muzzlePrefab.empty() && _spawnMuzzleTransform) {
        const Ref<engine::Object> effect =
            co_await PlaceEffect(_muzzlePrefab, _spawnMuzzleTransform->position(), destroyToken());
        effect->setRotation(rotation);
    }
    PlaySound(_muzzleSfx);
}

Task<> GuestHoldItem::SpawnImpactAsync(quat rotation, vec3 target) {
    if (_impactPrefab.empty()) co_return;
    const Ref<engine::Object> effect = co_await PlaceEffect(_impactPrefab, target, destroyToken());
    effect->setRotation(rotation);
    PlaySound(_impactSfx);
}

Task<> GuestAnimationEventHolder::UntilFinished(engine::Token token) {
    // Shared with the end action, which stays set and may be called after this coroutine is gone.
    const auto isOver = std::make_shared<bool>(false);
    SetEndAction([isOver] { *isOver = true; });
    const bool isPlayed = isRunning();
    const uint32_t life = object().life();
    while (!*isOver) {
        co_await engine::nextFrame(token);
        if (*isOver || !exists() || (isPlayed && object().life() == life)) continue;
        // In the other modes of the game the stage is off: its work goes on, but its animations stand still, and it
        // comes back with everybody idle.
        Throw();
        Finished();
    }
}

}  // namespace Runtime
