/*
 * Sets up the rush coin shop's table; its lookups are inline.
 */
#include "core/tables/events/RushShopEventConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RushShopEventConfig);

}  // namespace Runtime
