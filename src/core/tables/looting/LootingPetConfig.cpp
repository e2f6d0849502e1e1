#include "core/tables/looting/LootingPetConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetConfig);

void LootingPetConfig::buildIndex() { map = engine::indexRows(_items, &LootingPetConfigItem::id); }

}  // namespace Runtime
