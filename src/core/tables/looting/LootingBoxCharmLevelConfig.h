#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingBoxCharmLevelRarityConfigItem {
    SkinTierType tier{};
    float chance = 0;
    FIELDS(LootingBoxCharmLevelRarityConfigItem, tier, chance)
};

struct LootingBoxCharmLevelConfigItem {
    int32_t level = 0, unlockCoinRequired = 0;
    std::vector<LootingBoxCharmLevelRarityConfigItem> rarityConfigItems;
    FIELDS(LootingBoxCharmLevelConfigItem, level, unlockCoinRequired, rarityConfigItems)
};

struct LootingBoxCharmOpenSkinRequire {
    int32_t openSkinRequire = 0;
    FIELDS(LootingBoxCharmOpenSkinRequire, openSkinRequire)
};

struct LootingBoxCharmTierDuplicateConfig {
    SkinTierType tierDuplicateType{};
    int32_t tierDuplicateCoin = 0;
    FIELDS(LootingBoxCharmTierDuplicateConfig, tierDuplicateType, tierDuplicateCoin)
};

struct LootingBoxCharmGeneralConfigItem {
    int32_t dataId = 0;
    std::vector<LootingBoxCharmLevelConfigItem> levels;
    std::vector<LootingBoxCharmOpenSkinRequire> openRequires;    ///< for each further skin; the last one repeats
    std::vector<LootingBoxCharmTierDuplicateConfig> duplicates;  ///< charm coins for skins already owned, from E to SSS
    FIELDS(LootingBoxCharmGeneralConfigItem, dataId, levels, openRequires, duplicates)
};

/// The charm of the loot box, which finds skins.
struct LootingBoxCharmLevelConfig : engine::Table {
    std::vector<LootingBoxCharmGeneralConfigItem> items;  ///< only the first counts

    const std::vector<LootingBoxCharmLevelConfigItem>& Levels() const { return items.at(0).levels; }
    const std::vector<LootingBoxCharmOpenSkinRequire>& OpenRequires() const { return items.at(0).openRequires; }
    const std::vector<LootingBoxCharmTierDuplicateConfig>& Duplicates() const { return items.at(0).duplicates; }

    const LootingBoxCharmLevelConfigItem& GetLevelData(int level) const {
        return FirstRow(Levels(), &LootingBoxCharmLevelConfigItem::level, level);
    }
    int GetMaxLevel() const { return Levels().back().level; }
    const LootingBoxCharmTierDuplicateConfig& GetDuplicate(SkinTierType tier) const {
        return Duplicates().at(size_t(tier));
    }
    FIELDS(LootingBoxCharmLevelConfig, items)
};

}  // namespace Runtime
