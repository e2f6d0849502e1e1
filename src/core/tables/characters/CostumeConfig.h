#pragma once
#include "core/tables/Rows.h"
#include "core/tables/StatRows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// A piece of the main character's costume. Ids are type × 1000 + number.
struct CostumeConfigItem {
    int32_t costumeId = 0;
    RarityType rarityType{};
    std::vector<StatBuffItem> buffs;  ///< while it is worn
    FIELDS(CostumeConfigItem, costumeId, rarityType, buffs)
};

struct CostumeConfig : engine::Table {
    std::vector<CostumeConfigItem> _items;
    engine::Map<int32_t, CostumeConfigItem> map;

    const CostumeConfigItem& GetData(int costumeId) const { return map.at(costumeId); }
    void buildIndex() override;
    FIELDS(CostumeConfig, _items)
};

}  // namespace Runtime
