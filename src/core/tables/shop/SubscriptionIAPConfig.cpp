/*
 * Looks up subscription rows by product name, and finds the row under which a subscription is
 * actually sold, with a fallback when that row is absent.
 */
#include "core/tables/shop/SubscriptionIAPConfig.h"

#include "core/config/TableTypes.h"
#include "core/types/ProductExtensions.h"
#include "engine/base/Log.h"

namespace Runtime {

TABLE(SubscriptionIAPConfig);

// The name must equal the enum's name exactly, including case; an unknown name gives the empty
// row.
const SubscriptionIAPConfigItem& SubscriptionIAPConfig::GetData(const std::string& productName) const {
    for (const SubscriptionIAPConfigItem& item : items)
        if (engine::enumName(item.productId) == productName) return item;
    return EmptyRow<SubscriptionIAPConfigItem>();
}

const SubscriptionIAPConfigItem& SubscriptionIAPConfig::GetSellingData(IAPProductId productId) const {
    const IAPProductId sold = IAPProductIdExtensions::GetSubscriptionPackId(productId);
    const SubscriptionIAPConfigItem& row = GetData(sold);
    // A lookup that misses still returns a row, so the id is compared to tell a real hit.
    if (row.productId == sold) return row;
    engine::log::error("[IAP] No " + std::string(engine::enumName(sold)) +
                       " row in SubscriptionIAPConfig - re-import subscription_iap_config.csv.");
    // Falls back to the row of the id that was asked for.
    return GetData(productId);
}

}  // namespace Runtime
