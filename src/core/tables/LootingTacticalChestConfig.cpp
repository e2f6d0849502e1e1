/*
 * Invokes the TABLE macro for LootingTacticalChestConfig inside namespace Runtime.
 */
#include "core/tables/LootingTacticalChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingTacticalChestConfig);

}  // namespace Runtime
