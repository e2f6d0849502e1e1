#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct UpsaleMilestoneItem {
    int32_t rewardId = 0;
    float moneyOffset = 0;  ///< dollars above those spent at the start
    ResourceRows rewards;
    FIELDS(UpsaleMilestoneItem, rewardId, moneyOffset, rewards)
};

struct UpsaleGroupItem {
    int32_t dataRewardId = 0;
    float moneyRequired = 0;  ///< dollars
    std::vector<UpsaleMilestoneItem> milestones;
    FIELDS(UpsaleGroupItem, dataRewardId, moneyRequired, milestones)
};

/// Rewards for what is bought soon after a starter pack.
struct UpsaleConfigItem {
    int32_t dataId = 0;
    int32_t duration = 0, cooldownDisplayNextTime = 0;  ///< seconds
    float minMoneyTriggeredRequired = 0;                ///< dollars
    std::vector<UpsaleGroupItem> upsaleGroups;
    FIELDS(UpsaleConfigItem, dataId, duration, cooldownDisplayNextTime, minMoneyTriggeredRequired, upsaleGroups)
};

struct UpsaleConfig : engine::Table {
    std::vector<UpsaleConfigItem> items;

    const UpsaleConfigItem& Data() const { return items.at(0); }
    FIELDS(UpsaleConfig, items)
};

}  // namespace Runtime
