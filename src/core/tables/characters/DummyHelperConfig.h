/*
 * Groups helpers by tier, with their equipment nested inside them. A lookup goes from the tier to
 * its list of helpers and then to one helper. GetDataItem builds on GetItems, so both choose the
 * tier in the same way.
 */
#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct DummyHelperEquipmentItem {
    int32_t equippedEquipmentId = 0, equippedEquipmentLevel = 0;
    FIELDS(DummyHelperEquipmentItem, equippedEquipmentId, equippedEquipmentLevel)
};

/// A helper that can be invited, and the costume it wears.
struct DummyHelperConfigItem {
    int32_t id = 0;
    std::string name;
    int32_t requireWorldId = 0;
    std::vector<DummyHelperEquipmentItem> equipments;
    FIELDS(DummyHelperConfigItem, id, name, requireWorldId, equipments)
};

struct DummyHelperTierConfigItem {
    int32_t tierId = 0;
    std::vector<DummyHelperConfigItem> items;
    FIELDS(DummyHelperTierConfigItem, tierId, items)
};

struct DummyHelperConfig : engine::Table {
    std::vector<DummyHelperTierConfigItem> items;

    const std::vector<DummyHelperConfigItem>& GetItems(int tierId) const { return RowAt(items, tierId).items; }
    // Searches within one tier, so a helper id has to be unique there but may come back in another
    // tier.
    const DummyHelperConfigItem& GetDataItem(int tierId, int helperId) const {
        return FirstRow(GetItems(tierId), &DummyHelperConfigItem::id, helperId);
    }
    FIELDS(DummyHelperConfig, items)
};

}  // namespace Runtime
