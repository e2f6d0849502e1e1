#pragma once
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct ExclusivePacksPackConfigItem {
    int32_t packId = 0;
    IAPProductId iapProductId{};
    bool startToLoop = false;  ///< after the last pack the offers go on from here
    FIELDS(ExclusivePacksPackConfigItem, packId, iapProductId, startToLoop)
};

/// A price class of the exclusive sale, with the packs that it offers one after the other.
struct ExclusivePacksTierConfigItem {
    int32_t tierId = 0;
    int32_t tierExpiredDuration = 0, delayTimeToDisplayNextPack = 0;  ///< seconds
    bool tierExpiredDowngrade = false;
    std::vector<ExclusivePacksPackConfigItem> packs;
    FIELDS(ExclusivePacksTierConfigItem, tierId, tierExpiredDuration, delayTimeToDisplayNextPack, tierExpiredDowngrade,
           packs)
};

struct ExclusivePacksConfig : engine::Table {
    std::vector<ExclusivePacksTierConfigItem> items;

    const ExclusivePacksTierConfigItem& GetConfigItem(int tierId) const {
        return FirstRow(items, &ExclusivePacksTierConfigItem::tierId, tierId);
    }
    const ExclusivePacksPackConfigItem& GetPackConfigItem(int tierId, int packId) const {
        return FirstRow(GetConfigItem(tierId).packs, &ExclusivePacksPackConfigItem::packId, packId);
    }
    FIELDS(ExclusivePacksConfig, items)
};

}  // namespace Runtime
