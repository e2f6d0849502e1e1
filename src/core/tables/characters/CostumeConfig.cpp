/*
 * Indexes the costume rows by costumeId into the map that GetData reads.
 */
#include "core/tables/characters/CostumeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CostumeConfig);

void CostumeConfig::buildIndex() { map = engine::indexRows(_items, &CostumeConfigItem::costumeId); }

}  // namespace Runtime
