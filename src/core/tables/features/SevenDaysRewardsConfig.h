#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct SevenDaysRewardsConfigItem {
    int32_t dayId = 0;
    ResourceRows rewards;  ///< the first; the second when the first is gear that wouldn't help
    FIELDS(SevenDaysRewardsConfigItem, dayId, rewards)
};

/// A calendar of login rewards. The next one starts after it, from a stage on.
struct SevenDaysRewardDataConfigItem {
    int32_t dataId = 0, triggerWorldId = 0, triggerStageId = 0;
    std::vector<SevenDaysRewardsConfigItem> days;
    FIELDS(SevenDaysRewardDataConfigItem, dataId, triggerWorldId, triggerStageId, days)
};

struct SevenDaysRewardsConfig : engine::Table {
    std::vector<SevenDaysRewardDataConfigItem> items;

    /// `type` is the place of the calendar in the list, from 0.
    const SevenDaysRewardsConfigItem& GetData(int dayId, int type) const {
        return FirstRow(items.at(size_t(type)).days, &SevenDaysRewardsConfigItem::dayId, dayId);
    }
    FIELDS(SevenDaysRewardsConfig, items)
};

}  // namespace Runtime
