/*
 * Lists the contents of event chests as three nested levels: a data set, its chests and the cards
 * of a chest. Gold is a fixed amount, while currency and gems have a range. Shards and cards carry
 * a chance and a number.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

struct EventsOfferChestsChestCardConfigItem {
    RarityType cardRarityType{};
    float cardChance = 0;  ///< of each draw
    int32_t cardNumber = 0;
    FIELDS(EventsOfferChestsChestCardConfigItem, cardRarityType, cardChance, cardNumber)
};

struct EventsOfferChestsChestConfigItem {
    int32_t chestId = 0, givingGold = 0;
    // The gem pair has its maximum first, the other way round from the currency pair, and FIELDS
    // follows the same order.
    int32_t minGivingCurrency = 0, maxGivingCurrency = 0, maxGem = 0, minGem = 0;
    float shardChance = 0;  ///< of each draw
    int32_t shardNumber = 0;
    std::vector<EventsOfferChestsChestCardConfigItem> cards;
    FIELDS(EventsOfferChestsChestConfigItem, chestId, givingGold, minGivingCurrency, maxGivingCurrency, maxGem, minGem,
           shardChance, shardNumber, cards)
};

struct EventsOfferChestsConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferChestsChestConfigItem> chests;
    FIELDS(EventsOfferChestsConfigItem, dataId, chests)
};

/// The boxes of the event world, one table for each data set.
struct EventsOfferChestsConfig : engine::Table {
    std::vector<EventsOfferChestsConfigItem> items;

    // Reads the first row without looking at dataId; an empty table makes at() throw
    // std::out_of_range.
    const EventsOfferChestsConfigItem& GetData() const { return items.at(0); }
    FIELDS(EventsOfferChestsConfig, items)
};

}  // namespace Runtime
