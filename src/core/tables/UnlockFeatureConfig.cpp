/*
 * Invokes the TABLE macro for UnlockFeatureConfig inside namespace Runtime.
 */
#include "core/tables/UnlockFeatureConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UnlockFeatureConfig);

}  // namespace Runtime
