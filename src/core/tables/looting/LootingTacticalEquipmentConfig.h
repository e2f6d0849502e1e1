#pragma once
#include "core/tables/Rows.h"
#include "core/types/LootingStats.h"
#include "core/types/Resources.h"

namespace Runtime {

/// A piece of tactical gear: it helps a little when owned and more while it is in use.
struct LootingTacticalEquipmentConfigItem {
    int32_t id = 0;
    RarityType rarity{};
    int32_t star = 0;
    float minHp = 0, minAtk = 0, hpFactor = 0, atkFactor = 0;
    Looting::StatType inUsedStatType{};
    float minInUsedStatValue = 0, maxInUsedStatValue = 0;

    float GetOwnedHpEffect(int level) const { return minHp + hpFactor * float(level - 1); }
    float GetOwnedAtkEffect(int level) const { return minAtk + atkFactor * float(level - 1); }
    /// From the lowest value at level 1 to the highest at level 100, rising ever more slowly.
    float GetInUsedStatEffect(int level) const;
    FIELDS(LootingTacticalEquipmentConfigItem, id, rarity, star, minHp, minAtk, hpFactor, atkFactor, inUsedStatType,
           minInUsedStatValue, maxInUsedStatValue)
};

struct LootingTacticalEquipmentConfig : engine::Table {
    std::vector<LootingTacticalEquipmentConfigItem> _items;
    engine::Map<int32_t, LootingTacticalEquipmentConfigItem> map;

    const LootingTacticalEquipmentConfigItem& GetData(int equipmentId) const { return map.at(equipmentId); }
    void buildIndex() override;
    FIELDS(LootingTacticalEquipmentConfig, _items)
};

}  // namespace Runtime
