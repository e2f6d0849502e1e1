/*
 * Invokes TABLE for the names of made-up players; Data is inline.
 */
#include "core/tables/pvp/PVPFakePlayerInfoConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(PVPFakePlayerInfoConfig);

}  // namespace Runtime
