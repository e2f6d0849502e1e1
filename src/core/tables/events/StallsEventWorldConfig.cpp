/*
 * Sets up the table of event stalls, whose rows come from WorldStallConfig.
 */
#include "core/tables/events/StallsEventWorldConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(StallsEventWorldConfig);

}  // namespace Runtime
