/*
 * Drives one pooled runner from being rented to going back to the pool. WaitOn begins a life and
 * hides the body, Initialize later puts it on the path and registers it for UpdateTime, and Kill
 * shows its death, pays and ends in DeInitialize. A set _map means alive, and the life number lets
 * a RunnerTarget tell this life from a later one of the same body.
 */
#include "gameplay/objects/CharacterGoOnPath.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/time/TimeManager.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/animation/Animator.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

COMPONENT(CharacterGoOnPath);

// Take a handle only after WaitOn, since it remembers the life that is current now. The number is
// read through _runner because the argument has been moved from, so _runner must be declared
// before _life.
RunnerTarget::RunnerTarget(Ref<CharacterGoOnPath> runner) : _runner(std::move(runner)), _life(_runner->Life()) {}

// Bodies are reused, so a living runner is not proof enough. A handle taken in life 3 is dead for
// good once WaitOn has raised the count to 4, even though the same body runs again.
bool RunnerTarget::IsAlive() const { return _runner && _runner->IsAlive() && _runner->Life() == _life; }

// True while the runner is hidden in its batch and also while it still plays "Prepare".
bool RunnerTarget::IsStarting() const { return IsAlive() && !_runner->IsInitialized(); }

void RunnerTarget::Kill() const {
    if (IsAlive()) _runner->Kill();
}

void CharacterGoOnPath::describe(engine::Fields<CharacterGoOnPath>& f){
    FIELD_LIST(CharacterGoOnPath, _spawnEffectTransform, _rotateVisual, _shouldPrepare, _particleEffect,
               _prefabTextDamage, _animators, _impactSfxs, _spawnExactOnPath, _triggerSpawn)
        OPTIONAL_LIST(CharacterGoOnPath, _targetToShootToTransform, _shootItem)}

engine::Object& CharacterGoOnPath::TargetToShootToTransform() const {
    return _targetToShootToTransform ? *_targetToShootToTransform : object();
}

// Setting the map makes the runner alive before it can be seen. The value is cleared because a
// reused body still holds what its last life was worth; without a SetTarget it pays nothing.
void CharacterGoOnPath::WaitOn(Ref<CharacterGoOnPathMap> map) {
    _map = std::move(map);
    ++_life;
    _holdValue = 0;
    object().setActive(false);
}

void CharacterGoOnPath::Initialize(const RunnerGait& gait, const vec3& spawnPoint, const vec3& endPoint) {
    // DeInitialize cancelled the source of the last life, so each life needs a new one.
    _cts = {};
    _gait = gait;
    const engine::CurvePath& path = _map->Path();
    // The position must be set first, as the distance below is measured from it. With
    // _spawnExactOnPath the body may stand beside the path until its first step puts it on it.
    object().setPosition(_spawnExactOnPath ? spawnPoint : path.nearestPoint(spawnPoint));
    isProcessedReach = false;
    distanceTravelled = path.nearestDistance(object().position());
    targetOnPath = path.nearestPoint(endPoint);
    if (_shouldPrepare) {
        run(PrepareByAnim());
    } else {
        _rotateVisual->setActive(true);
        Init();
    }
    Get<TimeManager>().RegisterUpdateTime(this);
}

Task<> CharacterGoOnPath::PrepareByAnim() {
    // Cleared before the wait, or the flag of an earlier life would end it at once.
    _finishedPrepared = false;
    SetAnim(1, "Prepare");
    co_await engine::waitUntil([this] { return _finishedPrepared; }, _cts.token());
    Init();
}

void CharacterGoOnPath::Init() {
    _isInitialized = true;
    SetAnim(_gait.animSpeed, _gait.anim);
}

void CharacterGoOnPath::OnReachEnd() { SetAnim(_gait.endAnimSpeed, _gait.endAnim); }

void CharacterGoOnPath::SetAnim(float animSpeed, const std::string& anim) {
    for (const auto& animator : _animators) TransformExtensions::SetAnimation(*animator, anim, animSpeed);
}

// Near means within 0.2, or within the coming step as long as that step is at most 0.3. A step of
// 0.25 with 0.24 to go counts as arrived; a step of 0.5 with 0.4 to go does not.
bool CharacterGoOnPath::TestDistance(float deltaMoveDistance, float distance) {
    return (deltaMoveDistance >= distance && deltaMoveDistance <= 0.3f) || distance <= 0.2f;
}

void CharacterGoOnPath::UpdateTime(float deltaTime) {
    if (!_map) return;
    const engine::CurvePath& path = _map->Path();
    if (_isInitialized) {
        const float step = _gait.moveSpeed * deltaTime;
        if (TestDistance(step, glm::distance(object().position(), targetOnPath))) {
            // Later ticks come here again, so the flag lets the end animation start only once per
            // life. The runner stays where it is and is not moved onto the end point.
            if (!std::exchange(isProcessedReach, true)) OnReachEnd();
            return;
        }
        distanceTravelled += step;
        object().setPosition(path.pointAt(distanceTravelled));
    }
    // Also done while it prepares, so it already faces along the path before its first step.
    _rotateVisual->setRotation(path.rotationAt(distanceTravelled));
}

void CharacterGoOnPath::Kill() {
    const Ref<CharacterGoOnPathMap> map = _map;
    if (!map) return;  // shots outlast runners and stages
    // The place, the effect and the pay all come before DeInitialize, which clears _map and gives
    // the body away. The local map is kept for the spawn at the end.
    const vec3 place = _spawnEffectTransform->position();
    run(SpawnEffectAsync(place));
    ReceiveGold(_holdValue, place);
    DeInitialize();
    // By now the dead one has left the map's list, so its place is free: with a limit of 3 and 3
    // runners, 2 remain and one more may come.
    if (_triggerSpawn) run(map->SpawnCharacterAsync(false, 1));
}

Task<> CharacterGoOnPath::SpawnEffectAsync(vec3 spawnPosition) {
    if (_particleEffect.empty()) co_return;
    // Uses the object's own token, because Kill cancels _cts right after starting this.
    const Ref<engine::Object> effect = co_await PlaceEffect(_particleEffect, spawnPosition, destroyToken());
    effect->setRotation(engine::NoRotation);
    for (const SoundItemSetting& sound : _impactSfxs)
        run(Get<AudioManager>().PlaySfx(sound.sfx, AudioEnvironmentType::Home, sound.volume));
}

void CharacterGoOnPath::ReceiveGold(const engine::BigInt& coin, const vec3& spawnPosition) {
    if (coin <= engine::BigInt(0)) return;
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerResourceOperation->AddResource(MoneyType::EventRankCurrency, coin, ResourceEarnSourceType::None);
    player.SaveForResourceOnly(false, false);
    if (!_prefabTextDamage.empty()) run(PlaceAmount(_prefabTextDamage, coin, spawnPosition, destroyToken()));
}

void CharacterGoOnPath::DeInitialize() {
    _cts.cancel();
    _isInitialized = false;
    // The map must forget the runner while _map is still set; clearing it then makes every handle
    // of this life dead.
    if (_map) _map->RemoveTarget(*this);
    _map = nullptr;
    Get<TimeManager>().UnRegisterUpdateTime(this);
    Get<PoolManager>().Return(&object());
}

void CharacterGoOnPath::ShootToTarget() {
    if (!_shootItem || !_map || !_map->TargetShooting()) return;
    engine::Object& weapon = _shootItem->object();
    const vec3 target = _map->TargetShooting()->position();
    const vec3 way = target - weapon.position();
    // Height is left out so that the weapon turns without tilting; the shot itself still gets the
    // full target position.
    weapon.setRotation(engine::lookAlong({way.x, 0, way.z}));
    run(_shootItem->StartShootingAsync(&weapon, target));
}

}  // namespace Runtime
