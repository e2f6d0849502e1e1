/*
 * Finds the buffs of a skin set by its tier and the set that a piece belongs to. Both lookups
 * return references, into the table or to an empty row, so a miss is never a null.
 */
#include "core/tables/looting/LootingSkinSetConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingSkinSetConfig);

const std::vector<LootingSimpleStatBuffItem>& LootingSkinSetConfigItem::GetBuffs(int setType) const {
    switch (setType) {
        case 1:
            return buffs;
        case 2:
            return secondBuffs;
        case 3:
            return thirdBuffs;
        default:
            return EmptyRow<std::vector<LootingSimpleStatBuffItem>>();
    }
}

// Goes through the sets in table order, so a piece listed in two sets counts for the earlier one.
const LootingSkinSetConfigItem& LootingSkinSetConfig::GetSetIncludeEquipmentId(int equipmentId) const {
    for (const LootingSkinSetConfigItem& set : items)
        for (const LootingEquipmentId& piece : set.equipmentIds)
            if (piece.equipmentId == equipmentId) return set;
    return EmptyRow<LootingSkinSetConfigItem>();
}

}  // namespace Runtime
