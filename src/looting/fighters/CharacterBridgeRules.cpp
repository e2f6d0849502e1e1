/*
 * Keeps the numbers of a fight: stats, chances, health, the weapon of the turn, and poison, stun
 * and healing with the effects that show them. A stat passes through the zombie effects and, where
 * it is contested, loses the opponent's resistance before a chance is drawn from it. Blows, poison
 * and healing change health through DeductHp and BuffHp, which keep it between zero and the
 * maximum and report it through OnHealthChanged. UpdateStats and ResetOnStartFight fill it
 * directly and report nothing. Stats have to be set before a fight is started, and the opponent
 * before a contested stat is read.
 */
#include "characters/CharacterHUD.h"
#include "core/ids/SoundIds.h"
#include "core/types/LootingStatExtensions.h"
#include "core/util/CharacterLootingConstant.h"
#include "engine/number/Random.h"
#include "engine/number/Round.h"
#include "engine/task/Scheduler.h"
#include "looting/fighters/BattleEffects.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/CharacterBridge.h"

namespace Runtime::Looting {

using engine::Task;
using engine::Token;

// ---- From fight to fight, and turn to turn

void CharacterBridge::UpdateStats(engine::Map<StatType, float> updatedStatsDictionary) {
    statsDictionary = std::move(updatedStatsDictionary);
    maxHp = currentHp = GetTotalStatValue(StatType::Health);
}

void CharacterBridge::UpdateEquipments(const CharacterEquipmentStatInfo& weapons) {
    equipmentMeleeAttackType = weapons.equipmentMeleeAttackType;
    equipmentRangedAttackType = weapons.equipmentRangedAttackType;
}

void CharacterBridge::ResetOnStartFight() {
    // Emptied before the health is worked out, because GetTotalStatValue goes through these
    // effects and would carry the last fight's into the new maximum.
    _zombieEffects = {};
    maxHp = currentHp = GetTotalStatValue(StatType::Health);
    PoisonedTimes = PoisonedStreak = 0;
    isStunned = false;
    // None tells ResetPerTurn that this is the first turn, for which it draws a weapon.
    currentEquipmentAttackType = CharacterAnimType::None;
    ResetOnEnd();
}

// Takes away the visuals only; the poison counters and isStunned keep their values.
void CharacterBridge::ResetOnEnd() {
    BattleEffects::RemoveStatusEffect(BattleEffectType::OpponentGetPoison, *statusEffectBottomPositionTransform);
    BattleEffects::RemoveStatusEffect(BattleEffectType::OpponentGetStun, *statusEffectTopPositionTransform);
}

// Without any weapon the attack is MeleeHammer; with one kind it is that kind each turn. With
// both, the first is drawn and then they alternate. A combo switches the current type to melee, so
// the turn after it is ranged.
void CharacterBridge::ResetPerTurn() {
    using enum CharacterAnimType;
    const CharacterAnimType melee = equipmentMeleeAttackType, ranged = equipmentRangedAttackType;
    CharacterAnimType& current = currentEquipmentAttackType;
    if (ranged == None)
        current = melee == None ? MeleeHammer : melee;
    else if (melee == None)
        current = ranged;
    else if (current == None)
        current = engine::Random::range(0, 2) == 1 ? ranged : melee;
    else
        current = current == melee ? ranged : melee;
}

// ---- Stats and chances

float CharacterBridge::GetTotalStatValue(StatType statType) const {
    return _zombieEffects.Apply(statType, CharacterLootingConstant::GetStat(statsDictionary, statType));
}

// A dodge of 0.3 against a resistance of 0.1 leaves 0.2; against 0.5 it leaves 0, not a negative
// chance.
float CharacterBridge::GetBattleStatValue(StatType statType) const {
    const StatType resistance = CharacterLootingStatTypeExtensions::GetAntiStatType(statType);
    return std::max(0.f, GetTotalStatValue(statType) - opponent->GetTotalStatValue(resistance));
}

// An attack of 100 gives about 90 to 110, or 180 to 220 when critical. Each call draws anew, so
// whoever needs the same number later has to keep it, as turn.lastDealtDamage does.
float CharacterBridge::GetDealtDamage(bool isCrit) const {
    return GetTotalStatValue(StatType::Attack) * (isCrit ? 2.f : 1.f) * (1 + engine::Random::range(-0.1f, 0.1f));
}

// The first test keeps a chance of zero from passing on a draw of exactly zero.
bool CharacterBridge::Passes(float chance) { return chance > 0 && chance >= engine::Random::value(); }

bool CharacterBridge::CanRegen() const {
    return !isStunned && currentHp < maxHp && GetBattleStatValue(StatType::Regen) > 0;
}

bool CharacterBridge::CanComboAttack(int comboAttackedTimesCount) const {
    // Halves the chance for each combo blow already struck: 0.4, then 0.2, then 0.1.
    return Passes(std::ldexp(GetBattleStatValue(StatType::Combo), -comboAttackedTimesCount));
}

bool CharacterBridge::CanPetAttack() const { return battlePet && Passes(battlePet->ChanceToAttack); }

// ---- Health

void CharacterBridge::BuffHp(float value) {
    // Reports what was really gained: at 90 of 100, a gain of 25 ends at 100 and is reported as
    // 10.
    const float before = std::exchange(currentHp, std::min(currentHp + value, maxHp));
    OnHealthChanged(currentHp - before, false, false);
}

void CharacterBridge::DeductHp(float damage, bool isCrit, bool isPoison) {
    // Capped at the health that is left, so it ends at exactly zero and listeners hear the real
    // loss: a blow of 50 on 30 health reports -30.
    const float taken = std::min(_zombieEffects.Soften(damage, currentHp), currentHp);
    currentHp -= taken;
    if (IsDead()) PlaySound(SoundIds::BATTLE_END);
    OnHealthChanged(-taken, isCrit, isPoison);
}

void CharacterBridge::OnHealthChanged(float deltaHp, bool isCrit, bool isPoison) {
    characterHUD->UpdateProgress(HealthShare(), deltaHp < 0);
    HealthChangedEvent(deltaHp, isCrit, isPoison);
    // Healing gets its text from PresentHealing instead.
    if (deltaHp >= 0) return;
    // Rounds a loss towards zero: -12.7 is shown as -12.
    const int64_t shown = int64_t(std::ceil(deltaHp));
    engine::run(isPoison ? BattleEffects::SpawnTextDamage(std::to_string(shown), BattleEffectType::Poison,
                                                          TextDamagePosition(), destroyToken())
                         : BattleEffects::SpawnDealtDamage(TextDamagePosition(), shown, isCrit, destroyToken()));
}

// ---- Poison, stun and healing

Task<> CharacterBridge::ShowText(BattleEffectType type, Token token) const {
    return BattleEffects::SpawnTextEffect(type, textEffectPositionTransform->position(), token);
}

Task<> CharacterBridge::GetPoisoned(Token token) {
    co_await BattleEffects::AttachStatusEffect(BattleEffectType::OpponentGetPoison, statusEffectBottomPositionTransform,
                                               token);
    // Set, not added: new poison brings the ticks back to three. The streak is left alone, so
    // after two ticks the next one still takes three tenths.
    PoisonedTimes = 3;
    co_await ShowText(BattleEffectType::OpponentGetPoison, token);
}

Task<> CharacterBridge::TakePoisonDamage(float speedUp, Token token) {
    co_await engine::delay(0.3f / speedUp, token);
    ++PoisonedStreak;
    // A share of the health left, not of the maximum. Without softening, 100 goes to 90, then 72,
    // then 50.4.
    DeductHp(currentHp * (float(PoisonedStreak) * 0.1f), false, true);
    --PoisonedTimes;
    co_await engine::delay(0.5f / speedUp, token);
    // The streak and the visual last until the final tick, so this has to follow the decrement.
    if (IsPoisoned()) co_return;
    PoisonedStreak = 0;
    BattleEffects::RemoveStatusEffect(BattleEffectType::OpponentGetPoison, *statusEffectBottomPositionTransform);
}

Task<> CharacterBridge::GetStunned(float speedUp, Token token) {
    // Set before the first wait, so that CanRegen refuses at once.
    isStunned = true;
    SetAnimation("Stun", speedUp);
    co_await ShowText(BattleEffectType::OpponentGetStun, token);
    co_await BattleEffects::AttachStatusEffect(BattleEffectType::OpponentGetStun, statusEffectTopPositionTransform,
                                               token);
}

void CharacterBridge::ResetStunnedStatus(float speedUp) {
    PlayIdleAnimation(speedUp);
    BattleEffects::RemoveStatusEffect(BattleEffectType::OpponentGetStun, *statusEffectTopPositionTransform);
}

Task<> CharacterBridge::RegenHealth(float speedUp, Token token) {
    co_await engine::delay(0.3f / speedUp, token);
    // Regen is a share of the maximum: 0.05 of 200 heals 10.
    co_await PresentHealing(BattleEffectType::Regen, GetBattleStatValue(StatType::Regen) * maxHp, speedUp, token);
}

Task<> CharacterBridge::Steal(float speedUp, float lastDealtDamage, Token token) {
    co_await engine::delay(0.25f / speedUp, token);
    // A share of the damage as it was dealt, before the opponent's effects soften it: 0.2 of 50
    // heals 10.
    const float added = GetBattleStatValue(StatType::Steal) * lastDealtDamage;
    co_await PresentHealing(BattleEffectType::Steal, added, speedUp, token);
}

Task<> CharacterBridge::PresentHealing(BattleEffectType type, float added, float speedUp, Token token) {
    // Health rises before the first wait; all that follows only shows it.
    BuffHp(added);
    co_await ShowText(type, token);
    co_await BattleEffects::SpawnStatusEffect(type, effectContainerTransform, token);
    // Halves go to the even number: 2.5 reads +2 and 3.5 reads +4.
    const std::string text = "+" + std::to_string(int64_t(engine::roundEven(added)));
    co_await BattleEffects::SpawnTextDamage(text, type, TextDamagePosition(), token);
    co_await engine::delay(0.5f / speedUp, token);
}

Task<> CharacterBridge::PlayPetKill(Token token) { return ShowText(BattleEffectType::PetKill, token); }

}  // namespace Runtime::Looting
