/*
 * Invokes the TABLE macro for LuckyDrawConfig inside namespace Runtime.
 */
#include "core/tables/LuckyDrawConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LuckyDrawConfig);

}  // namespace Runtime
