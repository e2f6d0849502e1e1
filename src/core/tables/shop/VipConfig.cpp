/*
 * Puts VipConfig through the TABLE macro and holds no other code.
 */
#include "core/tables/shop/VipConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(VipConfig);

}  // namespace Runtime
