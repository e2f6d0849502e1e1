/*
 * Invokes the TABLE macro for CostumeForgeConfig inside namespace Runtime.
 */
#include "core/tables/CostumeForgeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CostumeForgeConfig);

}  // namespace Runtime
