/*
 * Reads battle stats, sums them up as one combat power, and turns enemy numbers and counts of worn
 * pieces into labels, bonus steps and prefab keys. Stats are read through `GetStat`, so a sparse
 * map needs no preparation.
 */
#include "core/util/CharacterLootingConstant.h"

namespace Runtime {

float CharacterLootingConstant::GetStat(const LootingStats& stats, Looting::StatType type) {
    const float* value = stats.find(type);
    return value ? *value : 0;
}

float CharacterLootingConstant::GetCombatPower(const LootingStats& statsDictionary) {
    using enum Looting::StatType;
    const auto sum = [&](std::initializer_list<Looting::StatType> types) {
        float total = 0;
        for (const Looting::StatType type : types) total += GetStat(statsDictionary, type);
        return total;
    };
    const float attributes = sum({Speed, Stun, Combo, Poison, Dodge, Regen, Steal, Crit});
    const float resistances = sum({AntiCrit, AntiStun, AntiPoison, AntiSteal, AntiDodge, AntiRegen, AntiCombo});
    // Attack weighs six times as much as health, and the summed rates scale the whole. Health 100,
    // Attack 10 and Crit 0.5 give (100 + 60) * 1.34 = 214.4.
    return (sum({Health}) + 6 * sum({Attack})) * (1 + 0.68f * attributes + 0.95f * resistances);
}

std::string CharacterLootingConstant::GetDisplayedFightEnemyLevel(int64_t lootingEnemyIdNumber) {
    // The tenth boss of a chapter leaves remainder 0 and must read 10. For 20 the chapter is 29 /
    // 10 = 2, which gives "2-10".
    const int64_t place = lootingEnemyIdNumber % 10;
    return std::to_string((lootingEnemyIdNumber + 9) / 10) + "-" + std::to_string(place == 0 ? 10 : place);
}

int CharacterLootingConstant::GetLootingSkinSetType(int sameNumber) {
    return sameNumber >= 6 ? 1 : sameNumber >= 4 ? 2 : sameNumber >= 2 ? 3 : 0;
}

std::string CharacterLootingConstant::GetLootingEnemyVisualPrefabKey(int enemyId) {
    return "zombie_" + std::to_string(enemyId);
}

}  // namespace Runtime
