#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// Copies of the same type of costume that a tier-up uses up.
struct CostumeRarityTierUpRequired {
    RarityType requiredLevelUpRarityType{};
    int32_t requiredLevelUpStar = 0, requiredLevelUpNumber = 0;
    FIELDS(CostumeRarityTierUpRequired, requiredLevelUpRarityType, requiredLevelUpStar, requiredLevelUpNumber)
};

/// A step of the costumes' quality: a rarity with 0 to 2 stars.
struct CostumeRarityConfigItem {
    RarityType rarityType{};
    int32_t star = 0;
    bool canTierUp = false;
    std::vector<CostumeRarityTierUpRequired> tierUpRequired;  ///< to reach this step
    int32_t maxLevel = 0;
    float baseBuffProfit = 0, buffProfitStep = 0;
    int32_t baseExp = 0;
    float expStep = 0;
    int32_t baseUsedUpgradeExp = 0, blueprintUsedUpgradeExp = 0;  ///< what a copy or blueprint gives when used up

    float GetBuffProfit(int level) const { return baseBuffProfit + buffProfitStep * float(level - 1); }
    int GetRequiredExpUpgradeToNext(int level) const;
    int GetPreviousMileStoneUpgrade(int level) const;
    FIELDS(CostumeRarityConfigItem, rarityType, star, canTierUp, tierUpRequired, maxLevel, baseBuffProfit,
           buffProfitStep, baseExp, expStep, baseUsedUpgradeExp, blueprintUsedUpgradeExp)
};

struct CostumeRarityConfig : engine::Table {
    std::vector<CostumeRarityConfigItem> items;

    const CostumeRarityConfigItem& GetData(RarityType rarityType, int stars) const {
        return FirstRarityRow(items, &CostumeRarityConfigItem::rarityType, rarityType, stars);
    }
    /// A row of zeros when the costume can't rise further.
    const CostumeRarityConfigItem& GetNextRarityForTierUp(RarityType rarityType, int stars) const;
    FIELDS(CostumeRarityConfig, items)
};

}  // namespace Runtime
