/*
 * Sets up the table of events for a player's first days.
 */
#include "core/tables/features/OnboardEventConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(OnboardEventConfig);

}  // namespace Runtime
