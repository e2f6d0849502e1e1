/*
 * Puts the table through the TABLE macro and finds a product's purchase limit across all periods.
 */
#include "core/tables/shop/LoopOfferIAPConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LoopOfferIAPConfig);

// The first match in table order wins, so a product listed in two periods gets the limit of the
// earlier one.
const LoopOfferIAPLimitConfigItem& LoopOfferIAPConfig::GetLimitData(IAPProductId productId) const {
    for (const LoopOfferIAPConfigItem& item : items)
        for (const LoopOfferIAPLimitConfigItem& limit : item.limits)
            if (limit.iapProductId == productId) return limit;
    return EmptyRow<LoopOfferIAPLimitConfigItem>();
}

}  // namespace Runtime
