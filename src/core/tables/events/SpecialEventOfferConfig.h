#pragma once
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct SpecialEventOfferConfigItem {
    int32_t dataId = 0;
    IAPProductId productId{};
    FIELDS(SpecialEventOfferConfigItem, dataId, productId)
};

struct SpecialEventOfferConfig : engine::Table {
    std::vector<SpecialEventOfferConfigItem> items;

    /// The first row when there is none of that id.
    const SpecialEventOfferConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    FIELDS(SpecialEventOfferConfig, items)
};

}  // namespace Runtime
