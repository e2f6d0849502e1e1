/*
 * Invokes TABLE for the tactical chest's levels; the lookups are inline.
 */
#include "core/tables/looting/LootingTacticalChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingTacticalChestConfig);

}  // namespace Runtime
