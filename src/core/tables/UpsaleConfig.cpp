/*
 * Invokes the TABLE macro for UpsaleConfig inside namespace Runtime.
 */
#include "core/tables/UpsaleConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UpsaleConfig);

}  // namespace Runtime
