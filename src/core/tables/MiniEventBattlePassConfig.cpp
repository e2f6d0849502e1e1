/*
 * Invokes the TABLE macro for MiniEventBattlePassConfig inside namespace Runtime.
 */
#include "core/tables/MiniEventBattlePassConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(MiniEventBattlePassConfig);

}  // namespace Runtime
