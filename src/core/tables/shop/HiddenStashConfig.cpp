/*
 * Puts HiddenStashConfig through the TABLE macro; rows and lookups stay in the header.
 */
#include "core/tables/shop/HiddenStashConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(HiddenStashConfig);

}  // namespace Runtime
