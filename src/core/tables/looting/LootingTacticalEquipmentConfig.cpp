/*
 * Indexes tactical gear by id for GetData and works out the stat it gives while in use.
 */
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"

#include <cmath>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingTacticalEquipmentConfig);

void LootingTacticalEquipmentConfig::buildIndex() {
    map = engine::indexRows(_items, &LootingTacticalEquipmentConfigItem::id);
}

// Level 10 gives half the range, as log 10 / log 100 = 0.5: from 2 to 6 that is 4. The level must
// be at least 1, since log 0 is not finite.
float LootingTacticalEquipmentConfigItem::GetInUsedStatEffect(int level) const {
    const float range = maxInUsedStatValue - minInUsedStatValue;
    return minInUsedStatValue + range * std::log(float(level)) / std::log(100.f);
}

}  // namespace Runtime
