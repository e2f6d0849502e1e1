/*
 * Holds the TABLE line of EventModeConfig, whose lookups are inline in the header.
 */
#include "core/tables/event_offer/EventModeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventModeConfig);

}  // namespace Runtime
