/*
 * Invokes the TABLE macro for HiddenStashConfig inside namespace Runtime.
 */
#include "core/tables/HiddenStashConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(HiddenStashConfig);

}  // namespace Runtime
