/*
 * Expands TABLE for the speed of the rivals.
 */
#include "core/tables/events/RankPaceConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RankPaceConfig);

}  // namespace Runtime
