#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// A reward that can be claimed again and again.
struct VipConfigLevelRewarditem {
    int32_t rewardId = 0;
    float interval = 0;  ///< seconds between two claims
    ResourceData reward;
    FIELDS(VipConfigLevelRewarditem, rewardId, interval, reward)
};

struct VipConfigLevelItem {
    int32_t level = 0;
    int32_t required = 0;  ///< VIP coins from the level below
    std::vector<VipConfigLevelRewarditem> rewards;
    ResourceRows claimedRewards;  ///< for reaching the level
    FIELDS(VipConfigLevelItem, level, required, rewards, claimedRewards)
};

struct VipConfigItem {
    int32_t dataId = 0;
    std::vector<VipConfigLevelItem> levels;
    FIELDS(VipConfigItem, dataId, levels)
};

struct VipConfig : engine::Table {
    std::vector<VipConfigItem> items;

    const VipConfigItem& GetData() const { return items.at(0); }
    FIELDS(VipConfig, items)
};

}  // namespace Runtime
