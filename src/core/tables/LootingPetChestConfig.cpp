/*
 * Invokes the TABLE macro for LootingPetChestConfig inside namespace Runtime.
 */
#include "core/tables/LootingPetChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetChestConfig);

}  // namespace Runtime
