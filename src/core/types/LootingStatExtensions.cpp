/*
 * Classifies battle stats by number and draws random ones for pets and equipment. From Stun (4) to
 * AntiCrit (17) attributes are even and each resistance is the odd number after it; a new stat
 * must keep that pairing.
 */
#include "core/types/LootingStatExtensions.h"

#include <algorithm>

#include "engine/number/Random.h"

namespace Runtime {

using enum Looting::StatType;
using Looting::StatType;

namespace {

// Takes the candidates by value because it erases the ignored ones from its own copy.
StatType Draw(std::vector<StatType> types, const std::vector<StatType>& ignored = {}) {
    std::erase_if(types,
                  [&](StatType type) { return std::find(ignored.begin(), ignored.end(), type) != ignored.end(); });
    // At least one candidate must be left, since at() throws on an empty vector whatever the
    // index.
    return types.at(size_t(engine::Random::range(0, int(types.size()))));
}

}  // namespace

bool CharacterLootingStatTypeExtensions::IsPercentValue(StatType type) { return type != Health && type != Attack; }

bool CharacterLootingStatTypeExtensions::IsBattleAttribute(StatType type) {
    return type >= Stun && type <= Crit && int(type) % 2 == 0;
}

bool CharacterLootingStatTypeExtensions::IsBattleResistance(StatType type) {
    return type >= AntiStun && type <= AntiCrit && int(type) % 2 == 1;
}

StatType CharacterLootingStatTypeExtensions::GetAntiStatType(StatType type) {
    // Poison (10) gives AntiPoison (11). Stun itself gives AntiStun, so a result of Stun means
    // that the input was no attribute.
    return IsBattleAttribute(type) ? StatType(int(type) + 1) : Stun;
}

std::vector<StatType> CharacterLootingStatTypeExtensions::GetLootingFlagStatTypes() {
    return {AntiStun, AntiCrit, AntiDodge, AntiCombo, AntiRegen, AntiSteal, AntiPoison};
}

StatType CharacterLootingStatTypeExtensions::GetLootingPetStatType(const std::vector<StatType>& ignoredStatTypes) {
    return Draw({Stun, Combo, Steal, Poison, Dodge, Regen, Crit}, ignoredStatTypes);
}

StatType CharacterLootingStatTypeExtensions::GetLootingPetAntiStatType(
    const std::vector<StatType>& ignoredAntiStatTypes) {
    return Draw({AntiStun, AntiCombo, AntiSteal, AntiPoison, AntiDodge, AntiRegen, AntiCrit}, ignoredAntiStatTypes);
}

StatType CharacterLootingStatTypeExtensions::GetLootingEquipmentEffectStatType() {
    return Draw({Speed, Stun, Combo, Steal, Poison, Dodge, Regen, Crit});
}

}  // namespace Runtime
