#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// The helper that can be invited to a stage. Times are in seconds.
struct HelperConfigItem {
    float helperDuration = 0;
    float helperWaitingInterval = 0;  ///< between two invitations
    float helperAskExtendDuration = 0;
    int32_t helperAskGemCost = 0;
    int32_t openedWorldId = 0, openedStageId = 0;
    int32_t intervalToReset = 0, timeIntervalToDelay = 0;
    FIELDS(HelperConfigItem, helperDuration, helperWaitingInterval, helperAskExtendDuration, helperAskGemCost,
           openedWorldId, openedStageId, intervalToReset, timeIntervalToDelay)
};

struct HelperConfig : engine::Table {
    std::vector<HelperConfigItem> items;

    const HelperConfigItem& Data() const { return items.at(0); }
    FIELDS(HelperConfig, items)
};

}  // namespace Runtime
