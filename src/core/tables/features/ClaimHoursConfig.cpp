/*
 * Sets up the refilling rewards' table and picks the level that fits a player's progress.
 */
#include "core/tables/features/ClaimHoursConfig.h"

#include <tuple>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ClaimHoursConfig);

// Worlds compare before stages: a level at world 1, stage 9 is reached from world 2, stage 1.
const ClaimHoursLevelConfigItem& ClaimHoursConfigItem::GetSuitableLevel(int worldId, int stageId) const {
    for (const ClaimHoursLevelConfigItem& level : items)
        if (std::tie(level.unlockWorldId, level.unlockStageId) <= std::tie(worldId, stageId)) return level;
    return EmptyRow<ClaimHoursLevelConfigItem>();
}

}  // namespace Runtime
