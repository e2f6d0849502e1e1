/*
 * Works out what zombie skills do to a fighter's stats and to the blows it takes. Skills are
 * recorded with a number of turns, Apply and Soften read them, and the two countdowns lower them
 * to 0 at the end of a turn. As spent entries stay in the maps, every reader has to test for turns
 * above 0.
 */
#include "looting/combat/ZombieSkillEffects.h"

#include <algorithm>

#include "core/bus/WorldMessenger.h"
#include "core/messages/ArenaMessages.h"

namespace Runtime::Looting {
namespace {

void TellEffectsChanged() { WorldMessenger::Publish(PVPArenaScope{}, PVPArenaZombieSkillEffectUpdated{}); }

void CountDown(int32_t& turns) { turns = std::max(0, turns - 1); }

template <class Skill>
float RunningPercent(const std::map<int32_t, Skill>& skills) {
    float sum = 0;
    for (const auto& [slot, skill] : skills)
        if (skill.turnNumber > 0) sum += skill.percent;
    return sum;
}

}  // namespace

void ZombieSkillEffects::GetReducedStatZero(const SkillReduceStatToZero& skill) {
    int32_t& turns = DictStatReducedZero[skill.statType];
    // A stat without an entry starts at 0 and takes the new length; a lock with 3 turns left isn't
    // cut short by one of 2.
    turns = std::max(turns, skill.turnNumber);
}

bool ZombieSkillEffects::IsLocked(StatType statType) const {
    const auto lock = DictStatReducedZero.find(statType);
    return lock != DictStatReducedZero.end() && lock->second > 0;
}

float ZombieSkillEffects::Apply(StatType statType, float value) const {
    // Who can't heal doesn't by stealing either.
    if (IsLocked(statType) || (statType == StatType::Steal && IsLocked(StatType::Regen))) return 0;
    // Percents are summed before they are applied: an attack of 100 with 0.2 buffed and 0.5
    // reduced becomes 70.
    if (statType != StatType::Attack) return value;
    // Not below 0, or a blow would heal.
    return value * std::max(0.f, 1 + RunningPercent(DictAttackBuffed) - RunningPercent(DictAttackReduced));
}

float ZombieSkillEffects::Soften(float damage, float currentHp) {
    // A blow equal to the health is deadly too. At 50 health a blow of 80 becomes 49 and uses up
    // the flag; a blow of 30 leaves it for later.
    if (damage < currentHp || !ZombieHelpSurvive) return damage;
    ZombieHelpSurvive = false;
    TellEffectsChanged();
    // Beyond 2^24 a float can't take 1 away.
    return std::min(currentHp - 1, std::nextafter(currentHp, 0.f));
}

void ZombieSkillEffects::CountDownAsAttacker() {
    using enum StatType;
    for (auto& [slot, skill] : DictAttackReduced) CountDown(skill.turnNumber);
    for (auto& [slot, skill] : DictAttackBuffed) CountDown(skill.turnNumber);
    CountDownLocks({Stun, AntiStun, Combo, AntiCombo, Poison, AntiPoison, Regen, AntiRegen, Crit, AntiCrit});
    TellEffectsChanged();
}

void ZombieSkillEffects::CountDownAsDefender() {
    if (DictStatReducedZero.empty()) return;
    // Dodging matters in the other side's turn, so these locks run down there and not in
    // CountDownAsAttacker.
    CountDownLocks({StatType::Dodge, StatType::AntiDodge});
    TellEffectsChanged();
}

void ZombieSkillEffects::CountDownLocks(std::initializer_list<StatType> statTypes) {
    for (const StatType statType : statTypes)
        if (const auto lock = DictStatReducedZero.find(statType); lock != DictStatReducedZero.end())
            CountDown(lock->second);
}

}  // namespace Runtime::Looting
