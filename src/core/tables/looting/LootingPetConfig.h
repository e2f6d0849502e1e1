#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// A kind of battle pet.
struct LootingPetConfigItem {
    int32_t id = 0;
    FIELDS(LootingPetConfigItem, id)
};

struct LootingPetConfig : engine::Table {
    std::vector<LootingPetConfigItem> _items;
    engine::Map<int32_t, LootingPetConfigItem> map;

    int GetData(int petId) const { return map.at(petId).id; }
    int GetRandomData() const { return RandomRow(map).id; }
    void buildIndex() override;
    FIELDS(LootingPetConfig, _items)
};

}  // namespace Runtime
