#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct LootingTacticalChestAdsLevelConfigItem {
    int32_t level = 0, required = 0, drawNumber = 0;  ///< `required`: ads watched to reach the level
    FIELDS(LootingTacticalChestAdsLevelConfigItem, level, required, drawNumber)
};

/// Tactical draws for ads. Times are in seconds.
struct LootingTacticalChestAdsConfigItem {
    int32_t intervalResetLegend = 0, intervalResetPetEpic = 0;
    int32_t intervalWatchAds = 0;
    std::vector<LootingTacticalChestAdsLevelConfigItem> levels;
    FIELDS(LootingTacticalChestAdsConfigItem, intervalResetLegend, intervalResetPetEpic, intervalWatchAds, levels)
};

struct LootingTacticalChestAdsConfig : engine::Table {
    std::vector<LootingTacticalChestAdsConfigItem> items;

    const LootingTacticalChestAdsConfigItem& Data() const { return items.at(0); }
    FIELDS(LootingTacticalChestAdsConfig, items)
};

}  // namespace Runtime
