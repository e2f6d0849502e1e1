#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// From which stage on the game asks for a rating.
struct RatingTriggerConfigItem {
    int32_t unlockWorldId = 0, unlockStageId = 0;
    FIELDS(RatingTriggerConfigItem, unlockWorldId, unlockStageId)
};

struct RatingTriggerConfig : engine::Table {
    std::vector<RatingTriggerConfigItem> items;

    const RatingTriggerConfigItem& Data() const { return items.at(0); }
    FIELDS(RatingTriggerConfig, items)
};

}  // namespace Runtime
