#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct RushShopEventRewardConfigItem {
    int32_t rewardId = 0;
    int32_t limit = 0;                         ///< purchases until the next reset
    SkinTierType randomSkinRewardsTierType{};  ///< above E the item is a skin of this tier, another one each time
    ResourceData reward;
    int32_t cost = 0;  ///< rush coins
    FIELDS(RushShopEventRewardConfigItem, rewardId, limit, randomSkinRewardsTierType, reward, cost)
};

struct RushShopEventDataConfigItem {
    int32_t dataId = 0;
    std::vector<RushShopEventRewardConfigItem> rewards;
    FIELDS(RushShopEventDataConfigItem, dataId, rewards)
};

struct RushShopEventConfigItem {
    int32_t duration = 0;  ///< seconds between two resets
    std::vector<RushShopEventDataConfigItem> dataIds;

    const RushShopEventDataConfigItem& GetData(int season) const { return RowAt(dataIds, season); }
    FIELDS(RushShopEventConfigItem, duration, dataIds)
};

/// What rush coins buy.
struct RushShopEventConfig : engine::Table {
    std::vector<RushShopEventConfigItem> items;

    const RushShopEventConfigItem& GetData() const { return items.at(0); }
    FIELDS(RushShopEventConfig, items)
};

}  // namespace Runtime
