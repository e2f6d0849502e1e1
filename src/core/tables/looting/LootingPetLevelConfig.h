#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct LootingPetLevelConfigItem {
    int32_t level = 0, requiredExp = 0;
    FIELDS(LootingPetLevelConfigItem, level, requiredExp)
};

struct LootingPetLevelConfig : engine::Table {
    std::vector<LootingPetLevelConfigItem> items;

    const LootingPetLevelConfigItem& GetData(int level) const { return RowAt(items, level); }
    FIELDS(LootingPetLevelConfig, items)
};

}  // namespace Runtime
