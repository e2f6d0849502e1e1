#pragma once
#include "core/tables/Rows.h"
#include "core/types/LootingStats.h"

namespace Runtime {

struct LootingEnemyBattleStatData {
    float dodge = 0, regen = 0, stun = 0, combo = 0, poison = 0, crit = 0, steal = 0;
    float antiCrit = 0, antiStun = 0, antiPoison = 0, antiSteal = 0, antiCombo = 0, antiRegen = 0;
    FIELDS(LootingEnemyBattleStatData, dodge, regen, stun, combo, poison, crit, steal, antiCrit, antiStun, antiPoison,
           antiSteal, antiCombo, antiRegen)
};

/// A boss of the looting mode.
struct LootingEnemyConfigItem {
    int32_t id = 0;                 ///< its number
    int32_t delayWhenDefeated = 0;  ///< seconds until it can be fought again after the hero lost
    int32_t adsMinusTime = 0;       ///< seconds that an ad takes off that wait
    int32_t visual = 0;
    float hp = 0, atk = 0;
    LootingEnemyBattleStatData battleStatData;

    engine::Map<Looting::StatType, float> GetEnemyLootingStatsDictionary() const;
    FIELDS(LootingEnemyConfigItem, id, delayWhenDefeated, adsMinusTime, visual, hp, atk, battleStatData)
};

struct LootingEnemyLoopBattleStatData {
    int32_t id = 0;
    LootingEnemyBattleStatData battleData;
    FIELDS(LootingEnemyLoopBattleStatData, id, battleData)
};

struct LootingEnemyLoopBattleData {
    int32_t startUsedIndex = 0;
    int32_t delayWhenDefeated = 0, adsMinusTime = 0;
    std::vector<LootingEnemyLoopBattleStatData> loopBattleStatsData;
    FIELDS(LootingEnemyLoopBattleData, startUsedIndex, delayWhenDefeated, adsMinusTime, loopBattleStatsData)
};

/// The bosses behind the last listed one: looks and stats repeat, health and attack go on growing.
struct LootingEnemyLoopConfigItem {
    float hp = 0, hpStep = 0, atk = 0, atkStep = 0;
    std::vector<LootingEnemyLoopBattleData> loopBattlesData;
    FIELDS(LootingEnemyLoopConfigItem, hp, hpStep, atk, atkStep, loopBattlesData)
};

struct LootingEnemyConfig : engine::Table {
    std::vector<LootingEnemyConfigItem> lootingEnemyConfigItems;
    std::vector<LootingEnemyLoopConfigItem> lootingEnemyLoopConfigItems;  ///< only the first counts

    /// Any boss, listed or not.
    LootingEnemyConfigItem GetLootingEnemyConfigItem(int enemyIdNumber) const;
    const LootingEnemyConfigItem& GetNonLoopedEnemyConfigItem(int enemyId) const {
        return FirstRow(lootingEnemyConfigItems, &LootingEnemyConfigItem::id, enemyId);
    }
    FIELDS(LootingEnemyConfig, lootingEnemyConfigItems, lootingEnemyLoopConfigItems)
};

}  // namespace Runtime
