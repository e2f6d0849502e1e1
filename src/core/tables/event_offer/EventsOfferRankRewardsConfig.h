/*
 * Maps ranks to rewards, with a separate list of ranges for each adaptive data id. A lookup starts
 * at GetData, chooses a list with GetSuitableAdaptiveRankItem and tests its ranges with Holds. The
 * thresholds lie beside these lists and are shared by the whole data set.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/ResourceData.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"

namespace Runtime {

struct EventsOfferRankRewardsRankConfigItem {
    // The highest rank is the smaller number, since 1 is the top. A range of 4 and 10 holds ranks
    // 4 to 10, and one of 11 and 0 holds 11 and everything after it.
    int32_t rankRewardId = 0, highestRank = 0, lowestRank = 0;
    ResourceRows rewards;

    /// A lowest rank of 0 takes every rank below.
    bool Holds(int rank) const { return rank >= highestRank && (lowestRank == 0 || rank <= lowestRank); }
    FIELDS(EventsOfferRankRewardsRankConfigItem, rankRewardId, highestRank, lowestRank, rewards)
};

struct EventsOfferAdaptiveRankRewardsConfigItem {
    int32_t adaptiveDataId = 0;
    std::vector<EventsOfferRankRewardsRankConfigItem> ranks;
    FIELDS(EventsOfferAdaptiveRankRewardsConfigItem, adaptiveDataId, ranks)
};

struct EventsOfferRankRewardsConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferAdaptiveRankRewardsConfigItem> adaptiveRankItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholds;

    const EventsOfferAdaptiveRankRewardsConfigItem& GetSuitableAdaptiveRankItem(int adaptiveDataId) const {
        return AdaptiveRow(adaptiveRankItems, adaptiveDataId);
    }
    FIELDS(EventsOfferRankRewardsConfigItem, dataId, adaptiveRankItems, thresholds)
};

/// The rewards of the event world's ranking, one table for each data set.
struct EventsOfferRankRewardsConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferRankRewardsConfigItem> items;

    // Takes the first row without comparing dataId; at() throws std::out_of_range on an empty
    // table.
    const EventsOfferRankRewardsConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(EventsOfferRankRewardsConfig, items)
};

}  // namespace Runtime
