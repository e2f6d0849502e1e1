#pragma once
#include "core/tables/Rows.h"
#include "core/types/LootingStats.h"

namespace Runtime {

/// A flag of the looting hero, which grants resistances.
struct LootingFlagConfigItem {
    int32_t id = 0;
    std::string name;
    bool antiStun = false, antiCrit = false, antiDodge = false, antiCombo = false, antiRegen = false;
    bool antiLifeSteal = false, antiPoison = false;

    /// The first resistance that it grants.
    Looting::StatType OwnedBattleStatType() const;
    FIELDS(LootingFlagConfigItem, id, name, antiStun, antiCrit, antiDodge, antiCombo, antiRegen, antiLifeSteal,
           antiPoison)
};

struct LootingFlagConfig : engine::Table {
    std::vector<LootingFlagConfigItem> _items;
    engine::Map<int32_t, LootingFlagConfigItem> map;

    const LootingFlagConfigItem& GetData(int flagId) const { return map.at(flagId); }
    const LootingFlagConfigItem& GetRandomData() const { return RandomRow(map); }
    void buildIndex() override;
    FIELDS(LootingFlagConfig, _items)
};

}  // namespace Runtime
