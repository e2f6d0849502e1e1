/*
 * Puts RatingTriggerConfig through the TABLE macro, with nothing else to run.
 */
#include "core/tables/world/RatingTriggerConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RatingTriggerConfig);

}  // namespace Runtime
