/*
 * Invokes the TABLE macro for CostumeConfig inside namespace Runtime.
 */
#include "core/tables/CostumeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CostumeConfig);

}  // namespace Runtime
