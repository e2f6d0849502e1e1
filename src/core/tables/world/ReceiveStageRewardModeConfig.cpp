/*
 * Puts ReceiveStageRewardModeConfig through the TABLE macro; row selection is in the header.
 */
#include "core/tables/world/ReceiveStageRewardModeConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ReceiveStageRewardModeConfig);

}  // namespace Runtime
