/*
 * Invokes TABLE for the exclusive packs; the lookups are inline.
 */
#include "core/tables/shop/ExclusivePacksConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ExclusivePacksConfig);

}  // namespace Runtime
