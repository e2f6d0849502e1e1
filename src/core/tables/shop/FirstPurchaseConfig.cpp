/*
 * Invokes TABLE for the first purchase's present; GetData is inline.
 */
#include "core/tables/shop/FirstPurchaseConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(FirstPurchaseConfig);

}  // namespace Runtime
