/*
 * Works out the experience for a kept zombie's levels by handing the rarity's baseExp and expStep
 * to the shared level curves. The map is keyed by id, so the lookup by rarity scans _items
 * instead.
 */
#include "core/tables/looting/LootingZombieRarityConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/LevelCurves.h"

namespace Runtime {

TABLE(LootingZombieRarityConfig);

void LootingZombieRarityConfig::buildIndex() { map = engine::indexRows(_items, &LootingZombieRarityConfigItem::id); }

int LootingZombieRarityConfigItem::GetRequiredExpUpgradeToNext(int level) const {
    return ExpToNextLevel(baseExp, expStep, level);
}

int LootingZombieRarityConfigItem::GetPreviousMileStoneUpgrade(int level) const {
    return ExpOfLevel(baseExp, expStep, level);
}

const LootingZombieRarityConfigItem& LootingZombieRarityConfig::GetData(RarityType rarityType) const {
    return FirstRow(_items, &LootingZombieRarityConfigItem::rarity, rarityType);
}

}  // namespace Runtime
