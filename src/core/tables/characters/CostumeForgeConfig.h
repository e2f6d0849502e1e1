/*
 * Holds what it takes to forge a costume, with the required costumes and their numbers nested in
 * its row. Lookups by costume id read the map and not _items, so buildIndex has to run once the
 * rows are in.
 */
#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct CostumeForgetRequiredCofigItem {
    int32_t requiredCostumeId = 0, requiredNumber = 0;
    FIELDS(CostumeForgetRequiredCofigItem, requiredCostumeId, requiredNumber)
};

/// What forging a costume from its blueprints uses up.
struct CostumeForgeConfigItem {
    int32_t costumeId = 0;
    std::vector<CostumeForgetRequiredCofigItem> requiredItems;
    FIELDS(CostumeForgeConfigItem, costumeId, requiredItems)
};

struct CostumeForgeConfig : engine::Table {
    std::vector<CostumeForgeConfigItem> _items;
    engine::Map<int32_t, CostumeForgeConfigItem> map;

    const CostumeForgeConfigItem& GetData(int costumeId) const { return map.at(costumeId); }
    void buildIndex() override;
    FIELDS(CostumeForgeConfig, _items)
};

}  // namespace Runtime
