#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"

namespace Runtime {

struct LootingEquipmentId {
    int32_t equipmentId = 0;
    FIELDS(LootingEquipmentId, equipmentId)
};

/// Looting skins that belong together and give more when several are worn.
struct LootingSkinSetConfigItem {
    int32_t id = 0;
    std::string firstColor, secondColor;  ///< of the set's mark
    int32_t qualityOrder = 0;
    std::vector<LootingEquipmentId> equipmentIds;
    std::vector<LootingSimpleStatBuffItem> buffs;        ///< all six
    std::vector<LootingSimpleStatBuffItem> secondBuffs;  ///< four or five
    std::vector<LootingSimpleStatBuffItem> thirdBuffs;   ///< two or three

    /// By the tier of the set, from 1 for all six; nothing for any other.
    const std::vector<LootingSimpleStatBuffItem>& GetBuffs(int setType) const;
    FIELDS(LootingSkinSetConfigItem, id, firstColor, secondColor, qualityOrder, equipmentIds, buffs, secondBuffs,
           thirdBuffs)
};

struct LootingSkinSetConfig : engine::Table {
    std::vector<LootingSkinSetConfigItem> items;

    const LootingSkinSetConfigItem& GetSet(int setId) const {
        return FirstRow(items, &LootingSkinSetConfigItem::id, setId);
    }
    const LootingSkinSetConfigItem& GetSetIncludeEquipmentId(int equipmentId) const;
    FIELDS(LootingSkinSetConfig, items)
};

}  // namespace Runtime
