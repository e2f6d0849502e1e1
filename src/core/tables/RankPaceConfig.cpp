/*
 * Invokes the TABLE macro for RankPaceConfig inside namespace Runtime.
 */
#include "core/tables/RankPaceConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RankPaceConfig);

}  // namespace Runtime
