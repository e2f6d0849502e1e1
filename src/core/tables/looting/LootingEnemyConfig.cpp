#include "core/tables/looting/LootingEnemyConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingEnemyConfig);

engine::Map<Looting::StatType, float> LootingEnemyConfigItem::GetEnemyLootingStatsDictionary() const {
    using enum Looting::StatType;
    const LootingEnemyBattleStatData& stats = battleStatData;
    return {{Health, hp},
            {Attack, atk},
            {Speed, 0},
            {Stun, stats.stun},
            {AntiStun, stats.antiStun},
            {Combo, stats.combo},
            {AntiCombo, stats.antiCombo},
            {Steal, stats.steal},
            {AntiSteal, stats.antiSteal},
            {Poison, stats.poison},
            {AntiPoison, stats.antiPoison},
            {Dodge, stats.dodge},
            {AntiDodge, 0},
            {Regen, stats.regen},
            {AntiRegen, stats.antiRegen},
            {Crit, stats.crit},
            {AntiCrit, stats.antiCrit}};
}

LootingEnemyConfigItem LootingEnemyConfig::GetLootingEnemyConfigItem(int enemyIdNumber) const {
    const int last = lootingEnemyConfigItems.back().id;
    if (enemyIdNumber <= last) return GetNonLoopedEnemyConfigItem(enemyIdNumber);

    const LootingEnemyLoopConfigItem& loop = lootingEnemyLoopConfigItems.at(0);
    const int beyond = enemyIdNumber - last;
    for (auto stage = loop.loopBattlesData.rbegin(); stage != loop.loopBattlesData.rend(); ++stage) {
        if (stage->startUsedIndex > beyond) continue;
        const auto& stats = stage->loopBattleStatsData;
        LootingEnemyConfigItem enemy;
        enemy.id = (enemyIdNumber - stage->startUsedIndex) % stats.back().id + 1;
        enemy.delayWhenDefeated = stage->delayWhenDefeated;
        enemy.adsMinusTime = stage->adsMinusTime;
        enemy.visual = GetNonLoopedEnemyConfigItem(enemy.id).visual;
        enemy.hp = loop.hp + loop.hpStep * float(beyond);
        enemy.atk = loop.atk + loop.atkStep * float(beyond);
        enemy.battleStatData = FirstRow(stats, &LootingEnemyLoopBattleStatData::id, enemy.id).battleData;
        return enemy;
    }
    throw std::out_of_range("no boss " + std::to_string(enemyIdNumber));
}

}  // namespace Runtime
