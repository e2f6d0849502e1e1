/*
 * Puts DefaultConfig through the TABLE macro; the values live in its rows.
 */
#include "core/tables/world/DefaultConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(DefaultConfig);

}  // namespace Runtime
