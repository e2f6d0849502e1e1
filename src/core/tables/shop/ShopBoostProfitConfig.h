#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

/// A boost of all profits, sold for what players earn in the game.
struct ShopBoostProfitConfigItem {
    NormalProductId productId{};
    int32_t unlockWorldId = 0, limitDisplayWorldId = 0;  ///< 0: no last world
    float profitMultiplier = 0;
    float duration = 0;  ///< seconds
    ResourceData cost;
    FIELDS(ShopBoostProfitConfigItem, productId, unlockWorldId, limitDisplayWorldId, profitMultiplier, duration, cost)
};

struct ShopBoostProfitConfig : engine::Table {
    std::vector<ShopBoostProfitConfigItem> items;

    const ShopBoostProfitConfigItem& GetData(NormalProductId productId) const {
        return FirstRow(items, &ShopBoostProfitConfigItem::productId, productId);
    }
    FIELDS(ShopBoostProfitConfig, items)
};

}  // namespace Runtime
