/*
 * Keeps the tournament's rivals in the bot rows of the event world.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferBotRows.h"

namespace Runtime {

/// The rivals of the weekly tournament.
struct IntervalTournamentBotConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferBotsConfigItem> items;

    // Reads only the first row, and throws std::out_of_range if there is none.
    const EventsOfferBotsConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(IntervalTournamentBotConfig, items)
};

}  // namespace Runtime
