/*
 * Holds the stage rewards of the event as nested rows: data set, adaptive variant, tier, reward. A
 * reader starts at GetData, picks the variant for an adaptive id and goes on through its tiers.
 * Convert has to run on the loaded rows before the BigInt milestones are used.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/ResourceData.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct EventsOfferStageRewardsTierRewardConfigItem {
    int32_t rewardId = 0;  ///< the stage of the event
    std::string requireCurrencyMilestone;
    ResourceData reward;
    // Derived from the text by Convert, and therefore left out of FIELDS.
    engine::BigInt requireCurrencyMilestoneBigInt;
    FIELDS(EventsOfferStageRewardsTierRewardConfigItem, rewardId, requireCurrencyMilestone, reward)
};

struct EventsOfferStageRewardsTierConfigItem {
    int32_t tierId = 0;
    std::vector<EventsOfferStageRewardsTierRewardConfigItem> rewards;
    FIELDS(EventsOfferStageRewardsTierConfigItem, tierId, rewards)
};

struct EventsOfferAdaptiveStageRewardsTierConfigItem {
    int32_t adaptiveDataId = 0;
    std::vector<EventsOfferStageRewardsTierConfigItem> tiers;
    FIELDS(EventsOfferAdaptiveStageRewardsTierConfigItem, adaptiveDataId, tiers)
};

struct EventsOfferStageRewardsConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferAdaptiveStageRewardsTierConfigItem> adaptiveTierItems;

    const EventsOfferAdaptiveStageRewardsTierConfigItem& GetSuitableAdaptiveTierItem(int adaptiveDataId) const {
        return AdaptiveRow(adaptiveTierItems, adaptiveDataId);
    }
    FIELDS(EventsOfferStageRewardsConfigItem, dataId, adaptiveTierItems)
};

/// The rewards for each stage of the event, one table for each data set.
struct EventsOfferStageRewardsConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferStageRewardsConfigItem> items;

    // Takes the first row without looking at its dataId; at() throws std::out_of_range when the
    // table is empty.
    const EventsOfferStageRewardsConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(EventsOfferStageRewardsConfig, items)
};

}  // namespace Runtime
