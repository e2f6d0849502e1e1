#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingTacticalChestRarityConfigItem {
    RarityType rarity{};
    int32_t star = 0;
    float rate = 0;
    FIELDS(LootingTacticalChestRarityConfigItem, rarity, star, rate)
};

/// A level of the tactical chest and what it draws.
struct LootingTacticalChestConfigItem {
    int32_t level = 0, required = 0;  ///< the chest's experience to reach the level
    std::vector<LootingTacticalChestRarityConfigItem> rarityConfigItems;
    FIELDS(LootingTacticalChestConfigItem, level, required, rarityConfigItems)
};

struct LootingTacticalChestConfig : engine::Table {
    std::vector<LootingTacticalChestConfigItem> items;

    const LootingTacticalChestConfigItem& GetData(int level) const {
        return FirstRow(items, &LootingTacticalChestConfigItem::level, level);
    }
    int GetMaxLevel() const { return items.back().level; }
    FIELDS(LootingTacticalChestConfig, items)
};

}  // namespace Runtime
