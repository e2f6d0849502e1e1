#include "core/tables/features/SevenDaysRewardsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(SevenDaysRewardsConfig);

}  // namespace Runtime
