/*
 * Expands TABLE for the wheel of the small events.
 */
#include "core/tables/events/MiniEventLuckyWheelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(MiniEventLuckyWheelConfig);

}  // namespace Runtime
