/*
 * Plays out the blows of a fighter, its pet and its zombies as coroutines that wait for moments
 * reported by the animation clips. A blow runs to its point, starts the clip, waits for the hit,
 * shows it on the opponent and settles what it does, then waits for the clip to end. The fighter's
 * own way back is a separate call, while the pet returns within its attack and a zombie is
 * destroyed after it. The moments are kept in _attack for the fighter and in _companionAttack for
 * pet and zombies alike. SetOpponent has to come before any attack.
 */
#include "characters/CharacterHUD.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/types/LootingGearExtensions.h"
#include "core/util/TransformExtensions.h"
#include "engine/task/Scheduler.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BattleEffects.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/CharacterBridge.h"
#include "looting/fighters/ClipEvents.h"
#include "looting/fighters/LootingWeaponHolder.h"
#include "looting/fighters/Steps.h"
#include "looting/scene/BattlePoints.h"

namespace Runtime::Looting {

using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;

namespace {

// Holds the flag by reference and asks it again until it is true, so the flag must outlive the
// wait. Members of the fighter do; a local of a finished call would not.
auto Until(const bool& moment, Token token) {
    return engine::waitUntil([&moment] { return moment; }, std::move(token));
}

}  // namespace

// ---- The fighter's own

Task<> CharacterBridge::PresentAttackAsync(const Fight& fight, Turn& turn, Token token) {
    // A combo is struck with the melee weapon if there is one; a fighter with only a ranged weapon
    // keeps shooting.
    if (turn.canComboAttack && equipmentMeleeAttackType != CharacterAnimType::None)
        currentEquipmentAttackType = equipmentMeleeAttackType;
    const Ref<LootingWeaponHolder> weapon = GetLootingWeaponHolder(currentEquipmentAttackType);
    const float speed = CharacterAnimTypeExtensions::IsMeleeAnimation(currentEquipmentAttackType) ? 10 : 5;
    const vec3 point = GetAttackPosition(weapon.get());
    if (!Steps::IsWithinOne(object(), point, speed * fight.SpeedUp)) PlayMoveAttackAnimation(speed * fight.SpeedUp);
    co_await Steps::RunTo(&object(), point, speed, fight.SpeedUp, token);

    // Not awaited: the text comes up a quarter of a second later, while the attack goes on.
    if (turn.canComboAttack) engine::run(PlayComboVisual(token));
    // Cleared before the clip starts, or the flags of the last attack would end the waits below at
    // once. A flag stays set, so an end that comes during the hurt visual is not missed.
    _attack = {};
    PlayAttackAnimation(currentEquipmentAttackType, fight.SpeedUp);
    co_await Until(_attack.hit, token);
    if (weapon)
        co_await PresentWeaponHit(weapon, fight, token);
    else
        SpawnEnemyImpact(token);
    co_await opponent->PlayGetHurtVisual(fight.SpeedUp, token);
    co_await DecideBlow(turn, token);
    co_await Until(_attack.end, token);
    opponent->Recover(fight.SpeedUp);
}

// The first weapon below the fighter that fits the kind of attack; null sends the callers down
// their unarmed paths.
Ref<LootingWeaponHolder> CharacterBridge::GetLootingWeaponHolder(CharacterAnimType weaponAnimType) const {
    for (const Ref<LootingWeaponHolder>& weapon : object().findAllBelow<LootingWeaponHolder>())
        if (weapon->IsRangedWeapon() ? CharacterAnimTypeExtensions::IsRangedAnimation(weaponAnimType)
                                     : CharacterAnimTypeExtensions::IsMeleeAnimation(weaponAnimType))
            return weapon;
    return nullptr;
}

// Forward points at the opponent, so it is negative for an enemy. With fight points at x -2 and 2
// and an offset of 1.5, the left fighter shoots from -0.5 and strikes from 0.5; the right one
// shoots from 0.5 and strikes from -0.5.
vec3 CharacterBridge::GetAttackPosition(const LootingWeaponHolder* weapon) const {
    if (!weapon) return OtherSide().attack;
    const vec3 forward(IsEnemy() ? -weapon->OffsetAttackX() : weapon->OffsetAttackX(), 0, 0);
    const vec3 point = weapon->IsRangedWeapon() ? OwnSide().fight + forward : OtherSide().fight - forward;
    return point - vec3(0, 0, weapon->OffsetAttackY());
}

// The first place on the opponent's body that lists the current attack type, else the opponent's
// own position.
vec3 CharacterBridge::GetSpawnImpactPosition() const {
    for (const Ref<WeaponImpactEffectData>& place : opponent->weaponImpactEffectsData)
        if (std::ranges::count(place->weaponTypes, currentEquipmentAttackType) > 0) return place->object().position();
    return opponent->Position();
}

Task<> CharacterBridge::PresentWeaponHit(Ref<LootingWeaponHolder> weapon, const Fight& fight, Token token) {
    // Place and rotation are read once, before the waits, so that shot, impacts and blood all
    // agree even if a body moves meanwhile.
    const vec3 impact = GetSpawnImpactPosition();
    const engine::quat rotation = weaponEffectRotateTransform->rotation();
    engine::run(weapon->SpawnMuzzleAsync(rotation, token, SoundEnvironment()));
    // A shot lands when the projectile's task is done, a melee blow when the clip reports its
    // impact.
    if (weapon->IsRangedWeapon())
        co_await weapon->Shoot(rotation, impact, fight.SpeedUp, token);
    else
        co_await Until(_attack.impact, token);
    engine::run(weapon->SpawnEnvironmentImpactAsync(rotation, token));
    engine::run(weapon->SpawnImpactsAsync(rotation, impact, token, SoundEnvironment()));
    // That effect is made for feet, and lifts its splat.
    TransformExtensions::SpawnEffect(impact - vec3(0, 0.8f, 0), PrefabKeys::PREFAB_BLOOD, 0, token);
}

// Not a coroutine: draws and damage happen at the call, and only the text is left to await. A
// dodge ends it before any damage is drawn, and lastDealtDamage is not written.
Task<> CharacterBridge::DecideBlow(Turn& turn, Token token) {
    turn.isOpponentDodged = opponent->CanDodge();
    if (turn.isOpponentDodged) return opponent->ShowText(BattleEffectType::OpponentDodge, token);
    const bool isCrit = CanCrit();
    turn.lastDealtDamage = GetDealtDamage(isCrit);
    opponent->TakeAttackDamage(turn.lastDealtDamage, isCrit);
    return isCrit ? opponent->ShowText(BattleEffectType::OpponentGetCrit, token) : Task<>();
}

Task<> CharacterBridge::PlayComboVisual(Token token) {
    co_await engine::delay(0.25f, token);
    co_await ShowText(BattleEffectType::Combo, token);
}

Task<> CharacterBridge::PresentAfterAttackAnimationAsync(const Fight& fight, const Turn& turn, Token token) {
    const bool isMelee = CharacterAnimTypeExtensions::IsMeleeAnimation(currentEquipmentAttackType);
    // Between combo blows a melee fighter waits at the combo point near the opponent. A ranged one
    // goes back to its own fight point, combo or not.
    const bool staysClose = isMelee && turn.canComboAttack;
    const vec3 point = staysClose ? OtherSide().combo : OwnSide().fight;
    const float speed = staysClose ? 4 : isMelee ? 12 : 6;
    if (!Steps::IsWithinOne(object(), point, speed * fight.SpeedUp)) PlayMoveBackAnimation(fight.SpeedUp * 4);
    co_await Steps::RunTo(&object(), point, speed, fight.SpeedUp, token);
    PlayIdleAnimation(fight.SpeedUp);
}

// ---- Being hit

void CharacterBridge::SpawnEnemyImpact(const Token& token) const {
    PlaySound(SoundIds::ZOMBIE_ATTACk);
    TransformExtensions::SpawnEffect(GetSpawnImpactPosition(), BattleEffects::TARGET_HIT_EXPLOSION, 0, token);
}

Task<> CharacterBridge::PlayGetHurtVisual(float speedUp, Token token) {
    // Callers await this before they take health, so the damage follows the start of the hurt
    // clip.
    co_await engine::frames(3, token);
    // Forced, so that a second blow starts the clip again instead of letting the first one run on.
    SetAnimation("Get Hurt", speedUp, true);
    characterHUD->PlayUpdateHealAnimation();
    PlaySound(EntityType() == EntityType::Boss ? SoundIds::CHARACTER_ZOMBIE_HURT
              : isFemale                       ? SoundIds::CHARACTER_FEMALE_HURT
                                               : SoundIds::CHARACTER_MALE_HURT);
}

// Or it would stand frozen in the last pose of that clip until its turn comes.
void CharacterBridge::Recover(float speedUp) {
    // Asks for the effect that GetStunned attaches here, so a stunned fighter falls back into its
    // stun pose after a blow.
    const bool seesStars = statusEffectTopPositionTransform->childCount() > 0;
    SetAnimation(seesStars ? "Stun" : "Idle", speedUp);
}

// ---- Its companions'

Task<> CharacterBridge::PresentPetAttackAsync(const Fight& fight, Turn& turn, Token token) {
    // Holds the pet for the whole run, across all waits. There must be one, which CanPetAttack
    // checks.
    const Ref<Looting::BattlePet> pet = battlePet;
    co_await engine::delay(0.3f / fight.SpeedUp, token);
    pet->SetAnimation("Run", fight.SpeedUp * 3);
    co_await Steps::RunTo(&pet->object(), OtherSide().attack, 8, fight.SpeedUp, token);
    pet->SetAnimation("Idle", fight.SpeedUp * 1.5f);
    co_await engine::delay(0.1f / fight.SpeedUp, token);

    _companionAttack = {};
    const Ref<PetAnimationHolder> relay = pet->object().findBelow<PetAnimationHolder>();
    relay->onAttackHit = [this] { _companionAttack.hit = true; };
    relay->onEndAttack = [this] { _companionAttack.end = true; };
    pet->SetAnimation("Attack", fight.SpeedUp * 1.5f);
    co_await Until(_companionAttack.hit, token);
    co_await opponent->PlayGetHurtVisual(fight.SpeedUp, token);
    // A pet's blow is neither dodged nor critical: no such draw is made here.
    turn.lastDealtDamage = GetPetDealtDamage();
    opponent->TakeAttackDamage(turn.lastDealtDamage, false);
    SpawnEnemyImpact(token);
    co_await Until(_companionAttack.end, token);

    pet->SetAnimation("Run", fight.SpeedUp * 3);
    engine::Tween turning = Steps::Turn(pet->VisualContainer(), IsEnemy() ? -150 : 150, 540).token(token);
    co_await Steps::RunTo(&pet->object(), petTargetTransform->position(), 10, fight.SpeedUp, token);
    opponent->Recover(fight.SpeedUp);
    // Stopped before the rotation is reset, or the tween could turn the pet away again.
    turning.kill();
    pet->VisualContainer()->setLocalRotation(engine::NoRotation);
    pet->UpdateAnimationBaseOnState(true, fight.SpeedUp);
}

Task<> CharacterBridge::PresentZombieSkillPreFightAsync(int zombieIndex, const Fight& fight, Token token,
                                                        AwaitableApplyAction applyAction) {
    const std::vector<Ref<BattleZombiePet>> zombies = ZombiePets();
    // Looked up by Index and not by place in the list, since the list shrinks as zombies strike:
    // once 0 is gone, zombie 1 comes first.
    const auto found = std::ranges::find_if(zombies, [&](const auto& one) { return one->Index == zombieIndex; });
    if (found == zombies.end()) co_return;
    const Ref<BattleZombiePet> zombie = *found;
    // One unit short of the opponent on the attacker's side: for an opponent at x 2, a zombie from
    // the left stops at 1.
    const vec3 point = opponent->Position() + vec3(IsEnemy() ? 1 : -1, 0, 0);
    zombie->SetAnimation("Freak", fight.SpeedUp * 4);
    co_await Steps::RunTo(&zombie->object(), point, 12, fight.SpeedUp, token);

    // The pet's attack uses the same flags, so the two must not overlap for one fighter.
    _companionAttack = {};
    Listen(zombie->object(), _companionAttack);
    zombie->SetAnimation("Melee Attack", fight.SpeedUp * 1.5f);
    co_await Until(_companionAttack.hit, token);
    // What the blow does is the caller's; it is awaited to its end before the impact and the hurt
    // clip are shown.
    co_await applyAction();
    SpawnEnemyImpact(token);
    TransformExtensions::SpawnEffect(point, PrefabKeys::PREFAB_OPEN_NEW_BOX, 0, token);
    co_await opponent->PlayGetHurtVisual(fight.SpeedUp, token);
    co_await Until(_companionAttack.end, token);
    opponent->Recover(fight.SpeedUp);
    zombie->Destroy();
}

}  // namespace Runtime::Looting
