/*
 * Puts IAPConfig through the TABLE macro; it adds no logic of its own.
 */
#include "core/tables/shop/IAPConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(IAPConfig);

}  // namespace Runtime
