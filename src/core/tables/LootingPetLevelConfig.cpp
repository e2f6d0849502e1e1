/*
 * Invokes the TABLE macro for LootingPetLevelConfig inside namespace Runtime.
 */
#include "core/tables/LootingPetLevelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetLevelConfig);

}  // namespace Runtime
