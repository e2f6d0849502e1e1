/*
 * Holds the TABLE line of StageChestConfig, whose lookup is inline in the header.
 */
#include "core/tables/characters/StageChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(StageChestConfig);

}  // namespace Runtime
