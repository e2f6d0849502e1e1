// The seasons of four games that are never opened. Nothing loads them.
#pragma once
#include "core/resources/QuestConfigItem.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/tables/events/RushEventRankReward.h"

namespace Runtime {

// One season, in a row shape that the four games share: a field added here appears in all four
// tables.
struct UnopenedEventConfigItem {
    int32_t dataId = 0;
    std::vector<QuestConfigItem> quests;
    std::vector<BoughtIAPProductIdEventLimit> iapBuyLimits;
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;
    int32_t timeResetDaily = 0;  ///< seconds
    int32_t startCoinNumber = 0, dailyFreeCoin = 0, dailyLimitAds = 0, dailyBuyGem = 0;
    int32_t gemPrice = 0, coinNumberInPack = 0;

    FIELDS(UnopenedEventConfigItem, dataId, quests, iapBuyLimits, rankRewardItems, thresholdItems, timeResetDaily,
           startCoinNumber, dailyFreeCoin, dailyLimitAds, dailyBuyGem, gemPrice, coinNumberInPack)
};

// Common base of the four tables. Unlike the slot machine's table it does not derive from
// IShouldConvertConfig, so code that works through that interface cannot reach its Convert.
struct UnopenedEventConfig : engine::Table {
    std::vector<UnopenedEventConfigItem> items;

    const UnopenedEventConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    // Until it is called, quests and thresholds stay as they were loaded. It is not virtual: a
    // derived table that declares its own Convert only hides this one.
    void Convert();  ///< not called at the load

    FIELDS(UnopenedEventConfig, items)
};

// Adds no fields; the separate type is what lets this game have its own TABLE line beside the
// other three.
struct CardFlipEventConfig : UnopenedEventConfig {
    FIELDS_AND_BASE(CardFlipEventConfig, UnopenedEventConfig)
};

struct CarSmashEventConfig : UnopenedEventConfig {
    FIELDS_AND_BASE(CarSmashEventConfig, UnopenedEventConfig)
};

struct PingoEventConfig : UnopenedEventConfig {
    FIELDS_AND_BASE(PingoEventConfig, UnopenedEventConfig)
};

struct PlinkoEventConfig : UnopenedEventConfig {
    FIELDS_AND_BASE(PlinkoEventConfig, UnopenedEventConfig)
};

}  // namespace Runtime
