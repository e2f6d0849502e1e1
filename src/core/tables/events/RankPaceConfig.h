/*
 * Gives the hours that rivals need, by event and tier. GetData finds the event; the caller looks
 * for the tier in its items.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Events.h"

namespace Runtime {

struct RankItemPaceConfigItem {
    float hours = 0;  ///< until this rival is through
    FIELDS(RankItemPaceConfigItem, hours)
};

struct RankTierPaceConfigItem {
    // The number of users is a column of its own, not derived from the size of items.
    int32_t tierId = 0, numberOfUsers = 0;
    std::vector<RankItemPaceConfigItem> items;
    FIELDS(RankTierPaceConfigItem, tierId, numberOfUsers, items)
};

struct RankPaceConfigItem {
    EventId eventId{};
    std::vector<RankTierPaceConfigItem> items;
    FIELDS(RankPaceConfigItem, eventId, items)
};

/// How fast the rivals of a race are.
struct RankPaceConfig : engine::Table {
    std::vector<RankPaceConfigItem> items;

    const RankPaceConfigItem& GetData(EventId eventId) const {
        return FirstRow(items, &RankPaceConfigItem::eventId, eventId);
    }
    FIELDS(RankPaceConfig, items)
};

}  // namespace Runtime
