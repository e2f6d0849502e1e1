#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// How many crates the automatic looting can open at once, from which hero level on.
struct AutoLootNumberConfigItem {
    int32_t numberLoot = 0, characterLevel = 0;
    FIELDS(AutoLootNumberConfigItem, numberLoot, characterLevel)
};

struct AutoLootNumberConfig : engine::Table {
    std::vector<AutoLootNumberConfigItem> items;

    int GetUnlockedNumberLoot(int characterLevel) const;
    const AutoLootNumberConfigItem& GetData(int numberLoot) const {
        return FirstRow(items, &AutoLootNumberConfigItem::numberLoot, numberLoot);
    }
    FIELDS(AutoLootNumberConfig, items)
};

}  // namespace Runtime
