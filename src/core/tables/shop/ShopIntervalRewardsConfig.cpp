/*
 * Puts ShopIntervalRewardsConfig through the TABLE macro, with no other code.
 */
#include "core/tables/shop/ShopIntervalRewardsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ShopIntervalRewardsConfig);

}  // namespace Runtime
