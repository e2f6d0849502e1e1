#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// A level of the looting hero.
struct LootingCharacterLevelConfigItem {
    int32_t level = 0;
    int64_t requiredLootTime = 0;                              ///< experience to reach the level
    int32_t minLootingItemLevel = 0, maxLootingItemLevel = 0;  ///< of gear found at this level, both included
    int32_t unlockedWorldId = 0, unlockedStageId = 0;          ///< the stage from which the hero can reach it
    FIELDS(LootingCharacterLevelConfigItem, level, requiredLootTime, minLootingItemLevel, maxLootingItemLevel,
           unlockedWorldId, unlockedStageId)
};

struct LootingCharacterLevelConfig : engine::Table {
    std::vector<LootingCharacterLevelConfigItem> items;

    const LootingCharacterLevelConfigItem& GetData(int level) const { return RowAt(items, level); }
    FIELDS(LootingCharacterLevelConfig, items)
};

}  // namespace Runtime
