#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct PetRarityConfigItem {
    RarityType rarityType{};
    int32_t petRequired = 0, eggRequired = 0;  ///< how many merge into this rarity
    int32_t maxLevel = 0;
    int32_t expRequiredUnlock = 0;  ///< to hatch an egg
    float baseBuffProfit = 0, buffProfitStep = 0;
    int32_t baseExp = 0;
    float expStep = 0;

    /// Grows by whole percents, at least one for each level.
    float GetBuffProfit(int level) const;
    /// An egg, which has no level, needs what it takes to hatch.
    int GetRequiredExpUpgradeToNext(int level) const;
    int GetPreviousMileStoneUpgrade(int level) const;
    FIELDS(PetRarityConfigItem, rarityType, petRequired, eggRequired, maxLevel, expRequiredUnlock, baseBuffProfit,
           buffProfitStep, baseExp, expStep)
};

struct PetRarityConfig : engine::Table {
    std::vector<PetRarityConfigItem> items;  ///< from Common on

    const PetRarityConfigItem& GetData(RarityType rarityType) const { return RowAt(items, int(rarityType)); }
    FIELDS(PetRarityConfig, items)
};

}  // namespace Runtime
