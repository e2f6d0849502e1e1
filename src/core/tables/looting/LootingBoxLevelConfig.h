#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingBoxLevelRarityConfigItem {
    RarityType rarity{};
    int32_t star = 0;
    float chance = 0;
    FIELDS(LootingBoxLevelRarityConfigItem, rarity, star, chance)
};

/// A level of the loot box: what it takes to reach and what it finds.
struct LootingBoxLevelConfigItem {
    int32_t level = 0;
    int32_t unlockGemRequired = 0;
    float finishNowGem = 0;  ///< for each minute of waiting left
    int32_t adsReduceInMinutes = 0, timeWaitingUnlockInMinutes = 0;
    int32_t unlockedCharacterLevel = 0;
    std::vector<LootingBoxLevelRarityConfigItem> rarityConfigItems;

    int GetFinishNowGem(double remainTime) const;  ///< seconds
    FIELDS(LootingBoxLevelConfigItem, level, unlockGemRequired, finishNowGem, adsReduceInMinutes,
           timeWaitingUnlockInMinutes, unlockedCharacterLevel, rarityConfigItems)
};

struct LootingBoxLevelConfig : engine::Table {
    std::vector<LootingBoxLevelConfigItem> items;

    const LootingBoxLevelConfigItem& GetData(int level) const { return RowAt(items, level); }
    int GetMaxLevel() const { return items.back().level; }
    FIELDS(LootingBoxLevelConfig, items)
};

}  // namespace Runtime
