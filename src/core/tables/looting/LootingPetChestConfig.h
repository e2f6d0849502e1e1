#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingPetChestRarityConfigItem {
    RarityType rarity{};
    int32_t petStar = 0;
    float rate = 0;  ///< a fraction
    int32_t itemNumber = 0;
    FIELDS(LootingPetChestRarityConfigItem, rarity, petStar, rate, itemNumber)
};

/// A box that holds a battle pet.
struct LootingPetChestConfigItem {
    int32_t id = 0;
    std::vector<LootingPetChestRarityConfigItem> rates;
    FIELDS(LootingPetChestConfigItem, id, rates)
};

struct LootingPetChestConfig : engine::Table {
    std::vector<LootingPetChestConfigItem> items;

    const LootingPetChestConfigItem& GetData(int id) const { return RowAt(items, id); }
    FIELDS(LootingPetChestConfig, items)
};

}  // namespace Runtime
