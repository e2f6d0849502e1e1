#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingRarityFlagLevelConfigItem {
    int32_t level = 0, requiredLevelUpItem = 0;
    float hp = 0, atk = 0;
    FIELDS(LootingRarityFlagLevelConfigItem, level, requiredLevelUpItem, hp, atk)
};

/// A step of the flag collection's quality.
struct LootingRarityFlagConfigItem {
    int32_t id = 0;
    RarityType rarity{};
    int32_t star = 0;
    int32_t requiredUnlockedItem = 0;  ///< gold thread to rise to this step
    int32_t unlockWorldRequired = 0;
    float normalStatValue = 0, highlightStatValue = 0;  ///< of other resistances, and of the equipped flag's
    std::vector<LootingRarityFlagLevelConfigItem> levelConfigItems;

    /// A row of zeros for level 0; the last one for levels above it.
    const LootingRarityFlagLevelConfigItem& GetLevelConfigData(int level) const;
    int GetMaxLevel() const { return levelConfigItems.back().level; }
    FIELDS(LootingRarityFlagConfigItem, id, rarity, star, requiredUnlockedItem, unlockWorldRequired, normalStatValue,
           highlightStatValue, levelConfigItems)
};

struct LootingRarityFlagConfig : engine::Table {
    std::vector<LootingRarityFlagConfigItem> items;

    const LootingRarityFlagConfigItem& GetData(RarityType rarityType, int star) const {
        return FirstRarityRow(items, &LootingRarityFlagConfigItem::rarity, rarityType, star);
    }
    /// A row of zeros behind the last step.
    const LootingRarityFlagConfigItem& GetNextData(RarityType rarityType, int star) const {
        return FirstRow(items, &LootingRarityFlagConfigItem::id, GetData(rarityType, star).id + 1);
    }
    const LootingRarityFlagConfigItem& GetMaxItemConfigData() const { return items.back(); }
    FIELDS(LootingRarityFlagConfig, items)
};

}  // namespace Runtime
