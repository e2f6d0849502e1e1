#include "core/tables/features/OnlineStreakRewardsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(OnlineStreakRewardsConfig);

}  // namespace Runtime
