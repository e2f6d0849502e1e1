/*
 * Plays out the hero's shots and bomb and the health the lines lose to them. A tap runs through
 * Shoot, ShootAsync and SpawnBulletAsync, which flies a pooled bullet, calls MinusHealth on the
 * target and then has the container check for a new turn. Two flags, set by the attack animation's
 * events, time the bullet and the return to idle. Initialize must end before SetUpForGameplay, and
 * until the latter has found the weapon no bullet flies.
 */
#include "looting/reward_run/RunActors.h"

#include <algorithm>

#include "characters/CharacterHUD.h"
#include "characters/CharacterLootingEquipmentHolder.h"
#include "characters/HeroLook.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/util/Constants.h"
#include "core/util/CostumeIds.h"
#include "engine/animation/Animator.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/tween/TweenAnimation.h"
#include "gameplay/objects/FightEffects.h"
#include "looting/fighters/ClipEvents.h"
#include "looting/fighters/LootingWeaponHolder.h"
#include "looting/reward_run/ReceiveStageRewardModeContainer.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;
using engine::vec3;
using Looting::CharacterBridgeAnimationEvent;
using Looting::LootingWeaponHolder;

COMPONENT(ReceiveStageRewardEnemyLine);
COMPONENT(ReceiveStageRewardMainCharacter);

namespace {

constexpr AudioEnvironmentType IN_THE_RUN = AudioEnvironmentType::ReceiveStageReward;

ReceiveStageRewardModeContainer& TheRun() { return Get<ReceiveStageRewardModeContainer>(); }

/// 0 without one.
int32_t GunOf(const HeroLook& look) {
    // The projection compares the costume type of each id, while the iterator still points at the
    // id itself. With several guns the first one counts.
    const auto gun = std::ranges::find(look.gearIds, LootingEquipmentCostumeType::Gun,
                                       [](int32_t id) { return CostumeConfigExtensions::GetLootingCostumeType(id); });
    return gun == look.gearIds.end() ? 0 : *gun;
}

}  // namespace

// ---- A line

void ReceiveStageRewardEnemyLine::describe(engine::Fields<ReceiveStageRewardEnemyLine>& f) {
    FIELD_LIST(ReceiveStageRewardEnemyLine, _characterHUD, _visualContainer, _shootTargetTransform, _textDamagePosition,
               _hitTween, _textDamagePrefab);
}

Task<> ReceiveStageRewardEnemyLine::SetUp(float maxHealth, float animSpeed) {
    // Health above 0 is what makes a line count as standing for the bomb, so this also brings back
    // a line that was defeated before.
    CurrentHealth = _maxHealth = maxHealth;
    _characterHUD->SetHealthBarVisibility(false);
    _visualContainer->setActive(true);
    run(SpawnEffect("prefab-open-new-box"));
    co_await engine::delay(0.1f, destroyToken());
    for (const Ref<engine::Animator>& animator : _visualContainer->findAllBelow<engine::Animator>(true)) {
        animator->speed = std::min(animSpeed, float(Constants::MAX_ANIM_SPEED));
        animator->play("Freak", 0);
    }
}

void ReceiveStageRewardEnemyLine::Disappear() {
    _visualContainer->setActive(false);
    _characterHUD->SetHealthBarVisibility(false);
}

void ReceiveStageRewardEnemyLine::MinusHealth(double damage, bool fromBomb) {
    // The clamp gives exactly 0 when the damage is larger than what is left, so the equality test
    // below holds for a double: 10 health less 25 damage is 0, not -15.
    CurrentHealth = std::max(CurrentHealth - damage, 0.0);
    if (CurrentHealth == 0) {
        Disappear();
        TheRun().ReceiveBombPoint(_textDamagePosition->position(), fromBomb);
        run(SpawnEffect("prefab-new-box-appear"));
        return;
    }
    run(SpawnEffect("prefab-blood"));
    run(SpawnTextDamage(damage));
    _hitTween->restart();
    _characterHUD->SetHealthBarVisibility(true);
    // The bar takes a share, not points: 120 health less a hit of 30 gives 90 / 120 = 0.75.
    _characterHUD->UpdateProgress(float(CurrentHealth / _maxHealth), false);
    _characterHUD->PlayUpdateHealAnimation();
}

// The address comes by value because the coroutine can outlive the caller's string.
Task<> ReceiveStageRewardEnemyLine::SpawnEffect(std::string address) {
    co_await PlaceEffect(std::move(address), object().position(), destroyToken());
}

Task<> ReceiveStageRewardEnemyLine::SpawnTextDamage(double damage) {
    const Ref<Object> number = co_await PlaceEffect(_textDamagePrefab, _textDamagePosition->position(), destroyToken());
    // The cast cuts the fraction and the minus marks a loss, so 12.7 damage is passed on as -12.
    number->get<CharacterDealDamageTextDamage>()->InitData(-int64_t(damage), false);
}

// ---- The hero

void ReceiveStageRewardMainCharacter::describe(engine::Fields<ReceiveStageRewardMainCharacter>& f) {
    FIELD_LIST(ReceiveStageRewardMainCharacter, _equipmentHolder, _visual, _bombSpawnTransform, _defaultIdOfGun,
               _projectileSpeed, _scaleBullet, _bombFlyTime);
    FIELD_LIST(ReceiveStageRewardMainCharacter, _bombPrefab, _bombImpactPrefab, _bombSoundFx, _bombImpactSoundFx,
               _animData);
}

HeroLook ReceiveStageRewardMainCharacter::Look(int spareGunId) {
    HeroLook look = HeroLook::OfPlayer();
    look.bellId = 0;
    // The spare is added before the loop below, so it is treated like a gun of the player's own.
    if (GunOf(look) == 0 && spareGunId != 0) look.gearIds.push_back(spareGunId);
    // What else is worn stays unseen, but counts for the aura.
    for (const int32_t id : look.gearIds)
        if (id != look.HatId()) look.hiddenIds.push_back(id);
    // Takes the gun back out, so that hat and gun stay visible. With hat 7, gun 12 and coat 30 the
    // loop adds 12 and 30, and this leaves 30.
    std::erase(look.hiddenIds, GunOf(look));
    return look;
}

Task<> ReceiveStageRewardMainCharacter::Initialize(double attack) {
    _attack = attack;
    // Drops the weapon of an earlier run; SpawnBulletAsync gives up while this is empty.
    _weaponHolder = nullptr;
    const HeroLook look = Look(_defaultIdOfGun);
    co_await _equipmentHolder->Dress(look, false);
    co_await ChooseAnimations(GunOf(look));
    // The plain idle is played here; the gun's own idle waits for SetUpForGameplay.
    _equipmentHolder->SetAnimation("Idle", 2, true);
    CharacterBridgeAnimationEvent& events = *_equipmentHolder->get<CharacterBridgeAnimationEvent>();
    // The events only raise flags, and ShootAsync polls them. Both callbacks hold this component's
    // address, so they must not be called after it is gone.
    events.OnAttackHitAnimationEventCallback = [this] { _attackTriggered = true; };
    events.OnAttackCompletedAnimationEventCallback = [this] { _isFinishedAnimAttack = true; };
}

Task<> ReceiveStageRewardMainCharacter::ChooseAnimations(int gunId) {
    const auto gear = co_await Get<DataConfigManager>().Load<LootingEquipmentConfig>();
    // Back to the defaults "Idle" and "Attack", which stay in use when the gun is not in the table
    // or no entry has its animation type.
    _anims = {};
    if (!gear->map.contains(gunId)) co_return;
    const auto own = std::ranges::find(_animData, gear->GetData(gunId).animType, &AnimData::animType);
    if (own != _animData.end()) _anims = *own;
}

// Call it after Initialize has ended, since that clears _weaponHolder and chooses _anims.
void ReceiveStageRewardMainCharacter::SetUpForGameplay() {
    _weaponHolder = _equipmentHolder->object().findBelow<LootingWeaponHolder>();
    _equipmentHolder->SetAnimation(_anims.idleAnim, 2, false);
}

void ReceiveStageRewardMainCharacter::Deinitialize() {
    // Cancelled first, so that a waiting shot does not set an animation on a holder that has been
    // taken down.
    _attackCts.cancel();
    _weaponHolder = nullptr;
    _equipmentHolder->DeInitialize();
}

void ReceiveStageRewardMainCharacter::Shoot() {
    _attackCts.cancel();
    // A fresh source gives the new shot a token that the cancel above does not touch.
    _attackCts = {};
    run(ShootAsync(_attackCts.token()));
}

Task<> ReceiveStageRewardMainCharacter::ShootAsync(engine::Token shot) {
    // Lowered before the animation starts, or an event left from the shot before would release
    // this bullet at once.
    _attackTriggered = _isFinishedAnimAttack = false;
    const Ref<ReceiveStageRewardEnemyLine> target = TheRun().FindSuitableEnemyLine();
    _equipmentHolder->SetAnimation(_anims.attackAnim, 1, true);
    // The factor drops the height, so the hero turns without tilting: (3, 2, 4) becomes (3, 0, 4).
    // Without a target, or with one straight above or below, the way is zero, has no direction and
    // starts no turn.
    const vec3 way = target ? (target->ShootTarget() - _visual->position()) * vec3(1, 0, 1) : vec3(0);
    if (way != vec3(0)) engine::tweenLookAlong(_visual, way, 0.2f).easing(engine::Easing::Linear).token(shot);

    co_await engine::waitUntil([this] { return _attackTriggered; }, shot);
    // Run apart and without the shot's token: a new tap before the hit event ends this shot with
    // no bullet, a later one leaves the bullet flying.
    if (target) run(SpawnBulletAsync(target));
    co_await engine::waitUntil([this] { return _isFinishedAnimAttack; }, shot);
    _equipmentHolder->SetAnimation(_anims.idleAnim, 2, false);
}

Task<> ReceiveStageRewardMainCharacter::SpawnBulletAsync(Ref<ReceiveStageRewardEnemyLine> target) {
    // A copy of its own, because Deinitialize may clear the member while this coroutine waits.
    const Ref<LootingWeaponHolder> weapon = _weaponHolder;
    if (!weapon) co_return;
    const engine::quat look = engine::lookAlong(target->ShootTarget() - weapon->object().position());
    run(weapon->SpawnMuzzleAsync(look, destroyToken(), IN_THE_RUN, _scaleBullet, 0.4f));
    const Ref<Object> bullet = co_await weapon->SpawnBulletAsync(look, destroyToken(), _scaleBullet);
    if (!bullet) co_return;
    // Time follows from distance, so each bullet has the same speed: 10 units at speed 20 take 0.5
    // seconds.
    const float seconds = glm::distance(bullet->position(), target->ShootTarget()) / _projectileSpeed;
    co_await engine::tweenPosition(bullet, target->ShootTarget(), seconds).easing(engine::Easing::Linear);
    Get<PoolManager>().Return(bullet);
    run(weapon->SpawnImpactsAsync(look, target->ShootTarget(), destroyToken(), IN_THE_RUN, 0.6f, 0.4f));
    // The loss comes before the check for a new turn, so that the check sees this line's new
    // health.
    target->MinusHealth(_attack, false);
    co_await TheRun().CheckAndRecreateNewTurn();
}

Task<> ReceiveStageRewardMainCharacter::ThrowBomb() {
    // Without a prefab the whole throw is left out, and no line loses health.
    if (_bombPrefab.empty()) co_return;
    const Ref<Object> bomb = co_await PlaceEffect(_bombPrefab, _bombSpawnTransform->position(), destroyToken());
    run(Get<AudioManager>().PlaySfx(_bombSoundFx, IN_THE_RUN, 0.75f));
    // Read once, so that the bomb's flight and its impact share one point.
    const vec3 target = TheRun().BombTarget();
    co_await engine::tweenPosition(bomb, target, _bombFlyTime).easing(engine::Easing::Linear);
    Get<PoolManager>().Return(bomb);
    if (!_bombImpactPrefab.empty()) {
        co_await PlaceEffect(_bombImpactPrefab, target, destroyToken());
        run(Get<AudioManager>().PlaySfx(_bombImpactSoundFx, IN_THE_RUN, 0.85f));
    }
    // Each standing line loses exactly what it has left. MinusHealth calls the container's
    // ReceiveBombPoint within this loop, so that method must not add or remove lines while the
    // loop runs.
    for (const Ref<ReceiveStageRewardEnemyLine>& line : TheRun().EnemyLines())
        if (line->CurrentHealth > 0) line->MinusHealth(line->CurrentHealth, true);
    co_await TheRun().CheckAndRecreateNewTurn();
}

}  // namespace Runtime
