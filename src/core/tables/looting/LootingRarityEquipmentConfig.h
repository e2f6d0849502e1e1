#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// What looting gear of a rarity and star is worth.
struct LootingRarityEquipmentConfigItem {
    RarityType rarityType{};
    int32_t star = 0;
    float minValueHp = 0, hpStep = 0;
    float minValueAttack = 0, atkStep = 0;
    int32_t numberOfEffect = 0;
    float effectStep = 0;

    // A random piece is up to 4 better or worse.
    float GetHpEffect(int equipmentLevel, bool isRandom) const;
    float GetAtkEffect(int equipmentLevel, bool isRandom) const;
    float GetLowestHpEffect(int equipmentLevel) const { return GetHpEffect(equipmentLevel, false) - 4; }
    float GetLowestAtkEffect(int equipmentLevel) const { return GetAtkEffect(equipmentLevel, false) - 4; }
    /// Draws the extra stats of a new piece; one that is drawn twice counts double.
    std::vector<LootingSimpleStatBuffItem> GetEffectStatsData(int equipmentLevel) const;
    FIELDS(LootingRarityEquipmentConfigItem, rarityType, star, minValueHp, hpStep, minValueAttack, atkStep,
           numberOfEffect, effectStep)
};

struct LootingRarityEquipmentConfig : engine::Table {
    std::vector<LootingRarityEquipmentConfigItem> items;

    const LootingRarityEquipmentConfigItem& GetData(RarityType rarityType, int star) const {
        return FirstRarityRow(items, &LootingRarityEquipmentConfigItem::rarityType, rarityType, star);
    }
    FIELDS(LootingRarityEquipmentConfig, items)
};

}  // namespace Runtime
