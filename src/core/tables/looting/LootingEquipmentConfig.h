#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"
#include "core/types/LootingGear.h"
#include "core/types/Resources.h"

namespace Runtime {

/// A piece of looting gear, which is also a skin. Ids are slot × 1000 + number.
struct LootingEquipmentConfigItem {
    int32_t id = 0;
    std::string name;
    SkinTierType tierType{};
    CharacterAnimType animType{};  ///< how a weapon attacks
    LootingEquipmentCostumeType slotType{};
    bool haveSet = false;
    std::vector<LootingSimpleStatBuffItem> buffs;

    uint8_t SlotTypeInByte() const { return uint8_t(slotType); }
    FIELDS(LootingEquipmentConfigItem, id, name, tierType, animType, slotType, haveSet, buffs)
};

struct LootingEquipmentConfig : engine::Table {
    std::vector<LootingEquipmentConfigItem> _items;
    engine::Map<int32_t, LootingEquipmentConfigItem> map;

    const LootingEquipmentConfigItem& GetData(int equipmentId) const { return map.at(equipmentId); }
    void buildIndex() override;
    FIELDS(LootingEquipmentConfig, _items)
};

}  // namespace Runtime
