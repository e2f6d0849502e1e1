/*
 * Sets up the table of stages that open the hunting zones.
 */
#include "core/tables/events/ZombieZoneConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ZombieZoneConfig);

}  // namespace Runtime
