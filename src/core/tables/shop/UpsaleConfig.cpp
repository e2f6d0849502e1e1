/*
 * Puts UpsaleConfig through the TABLE macro; its rows carry the data.
 */
#include "core/tables/shop/UpsaleConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UpsaleConfig);

}  // namespace Runtime
