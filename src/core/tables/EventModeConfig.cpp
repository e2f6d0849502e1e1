/*
 * Invokes the TABLE macro for EventModeConfig inside namespace Runtime.
 */
#include "core/tables/EventModeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventModeConfig);

}  // namespace Runtime
