/*
 * Invokes the TABLE macro for SevenDaysRewardsConfig inside namespace Runtime.
 */
#include "core/tables/SevenDaysRewardsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(SevenDaysRewardsConfig);

}  // namespace Runtime
