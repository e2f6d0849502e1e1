/*
 * Puts ShopBoostProfitConfig through the TABLE macro and does nothing else.
 */
#include "core/tables/shop/ShopBoostProfitConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ShopBoostProfitConfig);

}  // namespace Runtime
