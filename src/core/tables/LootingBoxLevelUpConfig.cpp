/*
 * Invokes the TABLE macro for LootingBoxLevelUpConfig inside namespace Runtime.
 */
#include "core/tables/LootingBoxLevelUpConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingBoxLevelUpConfig);

}  // namespace Runtime
