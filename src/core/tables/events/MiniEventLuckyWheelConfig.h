#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct MiniEventLuckyWheelMilestoneConfigItem {
    int32_t milestoneId = 0, milestoneRequired = 0;  ///< spins
    ResourceData reward;
    FIELDS(MiniEventLuckyWheelMilestoneConfigItem, milestoneId, milestoneRequired, reward)
};

struct MiniEventLuckyWheelRewardConfigItem {
    int32_t itemId = 0;
    float itemRate = 0;  ///< weight
    RarityType itemRarity{};
    ResourceData reward;
    FIELDS(MiniEventLuckyWheelRewardConfigItem, itemId, itemRate, itemRarity, reward)
};

/// The wheel that the small events share.
struct MiniEventLuckyWheelConfigItem {
    int32_t dataId = 0;
    int32_t finalRewardRequired = 0;  ///< so many spins after the last time the final reward comes for certain
    std::vector<MiniEventLuckyWheelMilestoneConfigItem> milestones;
    std::vector<MiniEventLuckyWheelRewardConfigItem> rewards;  ///< the first is the final reward
    FIELDS(MiniEventLuckyWheelConfigItem, dataId, finalRewardRequired, milestones, rewards)
};

struct MiniEventLuckyWheelConfig : engine::Table {
    std::vector<MiniEventLuckyWheelConfigItem> items;

    const MiniEventLuckyWheelConfigItem& GetConfigById(int dataId) const {
        return FirstRow(items, &MiniEventLuckyWheelConfigItem::dataId, dataId);
    }
    FIELDS(MiniEventLuckyWheelConfig, items)
};

}  // namespace Runtime
