/*
 * Invokes the TABLE macro for IntervalActivityEventConfig inside namespace Runtime.
 */
#include "core/tables/IntervalActivityEventConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(IntervalActivityEventConfig);

}  // namespace Runtime
