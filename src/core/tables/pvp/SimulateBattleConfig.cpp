#include "core/tables/pvp/SimulateBattleConfig.h"

#include "core/config/TableTypes.h"
#include "engine/base/Log.h"

namespace Runtime {

TABLE(SimulateBattleConfig);

engine::Map<Looting::StatType, float> SimulateBattleConfigItem::GetStatsDictionary() const {
    auto values = engine::Map<Looting::StatType, float>::make();
    for (const StatItem& stat : stats)
        if (!values.contains(stat.statType)) values[stat.statType] = stat.statValue;
    return values;
}

const SimulateBattleConfigItem& SimulateBattleConfig::GetItem(int id) const {
    const SimulateBattleConfigItem& item = FirstRow(items, &SimulateBattleConfigItem::dataId, id);
    if (item.dataId == 0)
        engine::log::error("SimulateBattleConfig: Item with id " + std::to_string(id) + " not found.");
    return item;
}

}  // namespace Runtime
