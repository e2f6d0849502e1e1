/*
 * Indexes the forge rows by costumeId, storing the result in the table's map.
 */
#include "core/tables/characters/CostumeForgeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CostumeForgeConfig);

void CostumeForgeConfig::buildIndex() { map = engine::indexRows(_items, &CostumeForgeConfigItem::costumeId); }

}  // namespace Runtime
