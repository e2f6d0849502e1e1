/*
 * Sets up the lifetime passes' table, which is searched by type.
 */
#include "core/tables/features/BattlePassConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(BattlePassConfig);

}  // namespace Runtime
