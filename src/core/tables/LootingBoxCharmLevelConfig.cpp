/*
 * Invokes the TABLE macro for LootingBoxCharmLevelConfig inside namespace Runtime.
 */
#include "core/tables/LootingBoxCharmLevelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingBoxCharmLevelConfig);

}  // namespace Runtime
