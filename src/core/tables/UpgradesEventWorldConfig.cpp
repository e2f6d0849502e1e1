/*
 * Invokes the TABLE macro for UpgradesEventWorldConfig inside namespace Runtime.
 */
#include "core/tables/UpgradesEventWorldConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UpgradesEventWorldConfig);

}  // namespace Runtime
