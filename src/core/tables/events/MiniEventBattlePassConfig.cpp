/*
 * Expands TABLE for the battle pass table that stands alone.
 */
#include "core/tables/events/MiniEventBattlePassConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(MiniEventBattlePassConfig);

}  // namespace Runtime
