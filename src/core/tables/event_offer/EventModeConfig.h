/*
 * Keeps the settings of a world event: its start gold, possible rewards, products and the balance
 * scale of its modes. Data gives the event's row, and GetMode then searches that row for one mode.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"
#include "core/types/Products.h"

namespace Runtime {

struct BoostProfitEventWorldConfigItem {
    NormalProductId boostProfitId{};
    IAPProductId boostProfitIapId{};
    FIELDS(BoostProfitEventWorldConfigItem, boostProfitId, boostProfitIapId)
};

struct EventModeScaleConfigItem {
    EventMode mode{};
    float scaleBalance = 0;
    FIELDS(EventModeScaleConfigItem, mode, scaleBalance)
};

struct EventModeConfigItem {
    EventId eventId{};
    // With 64 bits, an event may start with more gold than the 2147483647 that the 32-bit fields
    // can hold.
    int64_t startGold = 0;
    ResourceRows possibleRewards;
    IAPProductId battlePassProductId{};
    std::vector<BoostProfitEventWorldConfigItem> boostProfits;
    std::vector<EventModeScaleConfigItem> modes;

    const EventModeScaleConfigItem& GetMode(EventMode mode) const {
        return FirstRow(modes, &EventModeScaleConfigItem::mode, mode);
    }
    FIELDS(EventModeConfigItem, eventId, startGold, possibleRewards, battlePassProductId, boostProfits, modes)
};

/// The difficulties of a world event, one table for each event.
struct EventModeConfig : engine::Table {
    std::vector<EventModeConfigItem> items;

    // Reads the first row, whatever its eventId. On an empty table at() throws std::out_of_range.
    const EventModeConfigItem& Data() const { return items.at(0); }
    FIELDS(EventModeConfig, items)
};

}  // namespace Runtime
