/*
 * Invokes the TABLE macro for MiniEventLuckyWheelConfig inside namespace Runtime.
 */
#include "core/tables/MiniEventLuckyWheelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(MiniEventLuckyWheelConfig);

}  // namespace Runtime
