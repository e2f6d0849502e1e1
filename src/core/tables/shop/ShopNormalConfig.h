#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"
#include "core/types/Products.h"

namespace Runtime {

/// Something sold for the game's own currencies.
struct ShopNormalConfigItem {
    NormalProductId productId{};
    EventId eventId{};  ///< of the event whose shop sells it
    int32_t unlockWorldId = 0, limitDisplayWorldId = 0;
    int32_t limit = 0, freeLimit = 0, adsLimit = 0;  ///< in each interval
    int32_t resetInterval = 0;                       ///< seconds
    ResourceData cost, reward;
    FIELDS(ShopNormalConfigItem, productId, eventId, unlockWorldId, limitDisplayWorldId, limit, freeLimit, adsLimit,
           resetInterval, cost, reward)
};

struct ShopNormalConfig : engine::Table {
    std::vector<ShopNormalConfigItem> items;

    const ShopNormalConfigItem& GetData(NormalProductId productId) const {
        return FirstRow(items, &ShopNormalConfigItem::productId, productId);
    }
    /// What sells this resource.
    const ShopNormalConfigItem& GetData(ResourceId resource) const;
    FIELDS(ShopNormalConfig, items)
};

}  // namespace Runtime
