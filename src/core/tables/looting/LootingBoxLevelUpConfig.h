#pragma once
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

/// The product that speeds up the loot box at these of its levels.
struct LootingBoxLevelUpConfigItem {
    int32_t id = 0;
    int32_t minLevel = 0, maxLevel = 0;  ///< both included
    IAPProductId iapProductId{};
    FIELDS(LootingBoxLevelUpConfigItem, id, minLevel, maxLevel, iapProductId)
};

struct LootingBoxLevelUpConfig : engine::Table {
    std::vector<LootingBoxLevelUpConfigItem> items;
    FIELDS(LootingBoxLevelUpConfig, items)
};

}  // namespace Runtime
