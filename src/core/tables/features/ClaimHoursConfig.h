#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct ClaimHoursLevelConfigItem {
    int32_t unlockWorldId = 0, unlockStageId = 0;
    int32_t waitingDuration = 0;  ///< seconds
    ResourceData reward;
    FIELDS(ClaimHoursLevelConfigItem, unlockWorldId, unlockStageId, waitingDuration, reward)
};

/// A reward that refills, and grows with the stages reached.
struct ClaimHoursConfigItem {
    int32_t id = 0;
    std::vector<ClaimHoursLevelConfigItem> items;  ///< the best first: the first one that is reached counts

    const ClaimHoursLevelConfigItem& GetSuitableLevel(int worldId, int stageId) const;
    FIELDS(ClaimHoursConfigItem, id, items)
};

struct ClaimHoursConfig : engine::Table {
    std::vector<ClaimHoursConfigItem> items;

    const ClaimHoursConfigItem& GetData(int id) const { return RowAt(items, id); }
    FIELDS(ClaimHoursConfig, items)
};

}  // namespace Runtime
