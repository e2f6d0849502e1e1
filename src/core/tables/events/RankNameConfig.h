/*
 * Groups the names of rivals by tier, so that a caller gets the whole list of a tier at once.
 */
#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct RankNameConfigItem {
    int32_t id = 0;
    std::string name;
    FIELDS(RankNameConfigItem, id, name)
};

struct RankTierNameConfigItem {
    int32_t tierId = 0;
    std::vector<RankNameConfigItem> names;
    FIELDS(RankTierNameConfigItem, tierId, names)
};

/// The names of the rivals of a race.
struct RankNameConfig : engine::Table {
    std::vector<RankTierNameConfigItem> items;

    // The row is found by its tierId, not by position, so the tiers need no order.
    const RankTierNameConfigItem& GetData(int tierId) const {
        return FirstRow(items, &RankTierNameConfigItem::tierId, tierId);
    }
    FIELDS(RankNameConfig, items)
};

}  // namespace Runtime
