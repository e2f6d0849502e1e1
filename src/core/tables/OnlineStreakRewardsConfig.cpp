/*
 * Invokes the TABLE macro for OnlineStreakRewardsConfig inside namespace Runtime.
 */
#include "core/tables/OnlineStreakRewardsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(OnlineStreakRewardsConfig);

}  // namespace Runtime
