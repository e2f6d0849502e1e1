#pragma once
#include "core/tables/Rows.h"
#include "core/types/LootingStats.h"
#include "core/types/Resources.h"

namespace Runtime {

struct LootingStatPresetConfigItem {
    Looting::StatType statType{};
    float value = 0;
    FIELDS(LootingStatPresetConfigItem, statType, value)
};

/// A piece of looting gear that is granted as it stands here.
struct ArenaItemPackConfigItem {
    int32_t id = 0, equipmentId = 0;
    RarityType rarity{};
    int32_t star = 0, level = 0;
    float hp = 0, attack = 0;
    std::vector<LootingStatPresetConfigItem> presetStats;
    int32_t gemsIfWorse = 0;  ///< in its place for a hero who wears better
    FIELDS(ArenaItemPackConfigItem, id, equipmentId, rarity, star, level, hp, attack, presetStats, gemsIfWorse)
};

struct ArenaItemPackConfig : engine::Table {
    std::vector<ArenaItemPackConfigItem> items;

    const ArenaItemPackConfigItem& GetData(int id) const { return RowAt(items, id); }
    FIELDS(ArenaItemPackConfig, items)
};

}  // namespace Runtime
