#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

/// A subscription, or a pack that stands for one.
struct SubscriptionIAPConfigItem {
    IAPProductId productId{};
    int32_t unlockStageId = 0, unlockWorldId = 0;
    int32_t requireStallId = 0, requireStallLevel = 0;
    int32_t worldIdDuration = 0;  ///< last world that offers it; 0: all do
    int32_t vipPoint = 0;
    int32_t durationInDays = 0;  ///< by which one purchase of a timed pack extends the subscription
    float cost = 0;              ///< US dollars
    float sale = 0, valueProfit = 0;
    ResourceRows rewards;       ///< with the first purchase
    ResourceRows claimRewards;  ///< each day
    std::string androidBundleId, iosBundleId;

    const std::string& GetBundle() const { return androidBundleId; }
    FIELDS(SubscriptionIAPConfigItem, productId, unlockStageId, unlockWorldId, requireStallId, requireStallLevel,
           worldIdDuration, vipPoint, durationInDays, cost, sale, valueProfit, rewards, claimRewards, androidBundleId,
           iosBundleId)
};

struct SubscriptionIAPConfig : engine::Table {
    std::vector<SubscriptionIAPConfigItem> items;

    const SubscriptionIAPConfigItem& GetData(IAPProductId productId) const {
        return FirstRow(items, &SubscriptionIAPConfigItem::productId, productId);
    }
    const SubscriptionIAPConfigItem& GetData(const std::string& productName) const;
    /// The row that is sold for a subscription: that of its timed pack.
    const SubscriptionIAPConfigItem& GetSellingData(IAPProductId productId) const;
    FIELDS(SubscriptionIAPConfig, items)
};

}  // namespace Runtime
