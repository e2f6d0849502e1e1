/*
 * Lists rewards that come back after an interval, looked up by their type.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct ShopIntervalRewardsConfigItem {
    ShopDailyRewardType id{};
    int32_t unlockWorldId = 0, unlockStageId = 0;
    int32_t intervalTime = 0;  ///< seconds
    // With watchAds at 3, an interval gives up to 4 claims: one free and three for ads.
    int32_t watchAds = 0;      ///< in each interval, besides the free one
    ResourceData reward;
    FIELDS(ShopIntervalRewardsConfigItem, id, unlockWorldId, unlockStageId, intervalTime, watchAds, reward)
};

struct ShopIntervalRewardsConfig : engine::Table {
    std::vector<ShopIntervalRewardsConfigItem> items;

    // The enum's number picks the row, so ShopDailyRewardType and the order of the rows must
    // change together.
    const ShopIntervalRewardsConfigItem& GetData(ShopDailyRewardType id) const { return RowAt(items, int(id)); }
    FIELDS(ShopIntervalRewardsConfig, items)
};

}  // namespace Runtime
