#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"
#include "core/types/Products.h"

namespace Runtime {

/// A product sold for money, and when it is offered.
struct IAPConfigItem {
    IAPProductId productId{};
    int32_t unlockStageId = 0, unlockWorldId = 0;
    int32_t requireStallId = 0, requireStallLevel = 0;  ///< only looked at on the unlocking stage itself
    int32_t requireUpgradeId = 0;                       ///< likewise
    int32_t limit = 0;                                  ///< how often it can be bought in all; 0: no limit
    int32_t worldIdDuration = 0;                        ///< last world that offers it; 0: all do
    int64_t duration = 0;                               ///< seconds that a triggered offer shows
    float cost = 0;                                     ///< US dollars
    float sale = 0;                                     ///< discount, as a fraction
    float valueProfit = 0;
    int32_t vipPoint = 0;
    float firstTimeProfitMultiplier = 0;
    ResourceRows rewards;
    std::string androidBundleId, iosBundleId;
    EventId eventId{};
    bool shouldCountTime = false, isEventOffer = false;

    const std::string& GetBundle() const { return androidBundleId; }
    FIELDS(IAPConfigItem, productId, unlockStageId, unlockWorldId, requireStallId, requireStallLevel, requireUpgradeId,
           limit, worldIdDuration, duration, cost, sale, valueProfit, vipPoint, firstTimeProfitMultiplier, rewards,
           androidBundleId, iosBundleId, eventId, shouldCountTime, isEventOffer)
};

struct IAPConfig : engine::Table {
    std::vector<IAPConfigItem> items;

    const IAPConfigItem& GetData(IAPProductId productId) const {
        return FirstRow(items, &IAPConfigItem::productId, productId);
    }
    FIELDS(IAPConfig, items)
};

}  // namespace Runtime
