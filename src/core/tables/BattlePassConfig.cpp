/*
 * Invokes the TABLE macro for BattlePassConfig inside namespace Runtime.
 */
#include "core/tables/BattlePassConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(BattlePassConfig);

}  // namespace Runtime
