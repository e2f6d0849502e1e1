#pragma once
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct LoopOfferIAPLimitConfigItem {
    IAPProductId iapProductId{};
    int32_t limit = 0;
    FIELDS(LoopOfferIAPLimitConfigItem, iapProductId, limit)
};

/// Products that can be bought a few times in each period.
struct LoopOfferIAPConfigItem {
    int32_t id = 0;
    int32_t duration = 0;  ///< seconds of a period
    std::vector<LoopOfferIAPLimitConfigItem> limits;
    FIELDS(LoopOfferIAPConfigItem, id, duration, limits)
};

struct LoopOfferIAPConfig : engine::Table {
    std::vector<LoopOfferIAPConfigItem> items;

    const LoopOfferIAPConfigItem& GetData(int id) const { return RowAt(items, id); }
    const LoopOfferIAPLimitConfigItem& GetLimitData(IAPProductId productId) const;
    FIELDS(LoopOfferIAPConfig, items)
};

}  // namespace Runtime
