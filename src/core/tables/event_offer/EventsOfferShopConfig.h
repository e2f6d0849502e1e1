#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// The free reward in the shop of the event world, one table for each data set.
struct EventsOfferShopConfigItem {
    int32_t dataId = 0;
    int32_t gachaFreeIntervalTime = 0;  ///< seconds
    int32_t gachaFreeWatchAds = 0;
    ResourceData reward;
    FIELDS(EventsOfferShopConfigItem, dataId, gachaFreeIntervalTime, gachaFreeWatchAds, reward)
};

struct EventsOfferShopConfig : engine::Table {
    std::vector<EventsOfferShopConfigItem> items;

    const EventsOfferShopConfigItem& GetData() const { return items.at(0); }
    FIELDS(EventsOfferShopConfig, items)
};

}  // namespace Runtime
