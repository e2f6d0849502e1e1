/*
 * Plays out the hunt's scene: the hunter, a zombie rented from the pool, and the bullet between
 * them. SetUp comes first, as Shoot animates the zombie it rents; GetCloser moves the scene's
 * container between shots. ReturnZombie belongs before the next SetUp, which overwrites the rented
 * model. The tokens passed in let a caller stop the waits and tweens.
 */
#include "events/mini_events/zombie_hunt/ZombieHuntField.h"

#include <numbers>

#include "app/ui/Window.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "looting/fighters/ClipEvents.h"

namespace Runtime {
namespace {

/// Sags by a quarter of `depth` and swerves by `side`.
std::vector<engine::vec3> BulletPath(engine::vec3 from, engine::vec3 to, float depth, float side) {
    constexpr int PARTS = 12;
    // Horizontal and at right angles to the shot. For a shot straight up or down it is zero and
    // can't be normalized, so the path then has no swerve.
    const engine::vec3 up(0, 1, 0), across = glm::cross(to - from, up);
    const engine::vec3 aside = glm::length(across) > 1e-5f ? glm::normalize(across) : engine::vec3(0);
    std::vector<engine::vec3> points;
    for (int i = 0; i <= PARTS; ++i) {
        const float r = float(i) / PARTS;
        // Both offsets are 0 at the ends, so the path starts and ends exactly on the given points.
        // Halfway, r(1 - r) is 0.25 and the sine is 1: a depth of 4 sags by 1, and the swerve is
        // the full `side`.
        points.push_back(from + (to - from) * r - up * (depth * r * (1 - r)) -
                         aside * (side * std::sin(std::numbers::pi_v<float> * r)));
    }
    return points;
}

// Sets the speed on every call, so a state played after the doubled "Walk" runs at normal speed
// again.
void PlayOnField(Object& figure, std::string_view state, float speed = 1) {
    const Ref<engine::Animator> animator = figure.findBelow<engine::Animator>();
    animator->speed = speed;
    animator->play(state, 0, 0);
}

}  // namespace

void ZombieHuntField::describe(engine::Fields<ZombieHuntField>& f) {
    FIELD_LIST(ZombieHuntField, _hunter, _zombieVisualContainer, _moveContainer, _bulletTransform,
               _activeBulletGameObject, _inactiveBulletGameObject, _shootTargetTransform, _missTargetTransform,
               _hitEffect, _missEffect, _maxMoveDistance, _shootSfx, _hitSfx, _tauntSfx, easeType);
}
COMPONENT(ZombieHuntField);

// Undoes what the last round left behind: a moved container, a hidden bullet at its target and a
// visible effect. This happens before the wait for the model, so the old state doesn't show
// meanwhile.
Task<> ZombieHuntField::SetUp(int zombieId, engine::Token whileOpen) {
    _moveContainer->setLocalPosition({0, 0, 0});
    _bulletTransform->setLocalPosition({0, 0, 0});
    _bulletTransform->setActive(true);
    ShowBulletFlying(false);
    _hitEffect->setActive(false);
    _missEffect->setActive(false);
    PlayOnField(*_hunter, "Idle");

    _zombie = co_await Get<PoolManager>().Rent(PrefabKeys::GetBattleZombiePetVisual(zombieId), false, whileOpen);
    _zombie->setParent(_zombieVisualContainer.get(), false);
    TransformExtensions::SetUpVisual(*_zombie, true);
    _zombie->setActive(true);
    PlayOnField(*_zombie, "Walk", 2);
}

void ZombieHuntField::ReturnZombie() {
    // Makes a call without a rented zombie, or a second call in a row, do nothing.
    if (!_zombie) return;
    _zombie->findBelow<engine::Animator>(true)->speed = 1;  // fights rent the same models
    Get<PoolManager>().Return(std::exchange(_zombie, nullptr));
}

// `share` is a part of the whole way: 0.5 with a maximum of 8 gives 4 along the local z axis.
// OutBack overshoots a little and then settles.
Task<> ZombieHuntField::GetCloser(float share, float seconds, engine::Token token) {
    return engine::tweenLocalAxis(_moveContainer, 2, _maxMoveDistance * share, seconds)
        .easing(engine::Easing::OutBack)
        .token(token);
}

Task<> ZombieHuntField::Shoot(bool hits, engine::Token token) {
    co_await engine::StopWith(token);
    // Shared with the callback, which stays on the hunter after this coroutine has ended or been
    // stopped and may still write to the flag. It is set before the animation starts, so the event
    // can't be missed.
    const auto hasFired = std::make_shared<bool>(false);
    _hunter->get<Looting::CharacterBridgeAnimationEvent>()->OnAttackCompletedAnimationEventCallback = [hasFired] {
        *hasFired = true;
    };
    PlayOnField(*_hunter, "Shoot");
    const auto isFired = [hasFired] { return *hasFired; };
    co_await engine::waitUntil(isFired, token);

    PlaySfx(_shootSfx);
    ShowBulletFlying(true);
    // Taken at the moment of firing, as the bullet may have moved with the animation.
    const engine::vec3 from = _bulletTransform->position();
    // A hit flies nearly straight, sagging by 1; a miss sags by 2.5, swerves wider and takes
    // longer.
    const auto path = hits ? BulletPath(from, _shootTargetTransform->position(), 4, 0.12f)
                           : BulletPath(from, _missTargetTransform->position(), 10, 0.3f);
    const float seconds = hits ? 0.5f : 0.65f;
    co_await engine::tweenAlong(_bulletTransform, path, seconds).easing(easeType).token(token);

    // The bullet stays hidden and the effect visible until the next SetUp.
    _bulletTransform->setActive(false);
    (hits ? _hitEffect : _missEffect)->setActive(true);
    PlayOnField(*_zombie, hits ? "Stun" : "Win");
    PlaySfx(hits ? _hitSfx : _tauntSfx);
}

void ZombieHuntField::ShowBulletFlying(bool isFlying) {
    _activeBulletGameObject->setActive(isFlying);
    _inactiveBulletGameObject->setActive(!isFlying);
}

}  // namespace Runtime
