#include "core/tables/looting/LootingEquipmentConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingEquipmentConfig);

void LootingEquipmentConfig::buildIndex() { map = engine::indexRows(_items, &LootingEquipmentConfigItem::id); }

}  // namespace Runtime
