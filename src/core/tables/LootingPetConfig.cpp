/*
 * Invokes the TABLE macro for LootingPetConfig inside namespace Runtime.
 */
#include "core/tables/LootingPetConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetConfig);

}  // namespace Runtime
