/*
 * Holds the TABLE line of UnlockFeatureConfig; the lookup is inline in its header.
 */
#include "core/tables/world/UnlockFeatureConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UnlockFeatureConfig);

}  // namespace Runtime
