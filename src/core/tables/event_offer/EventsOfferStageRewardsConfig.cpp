/*
 * Walks data sets, adaptive variants, tiers and rewards to parse each currency milestone from text
 * into its BigInt twin.
 */
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(EventsOfferStageRewardsConfig);

void EventsOfferStageRewardsConfig::Convert() {
    // Each loop binds by reference; on copies the parsed numbers would be lost.
    for (EventsOfferStageRewardsConfigItem& item : items)
        for (EventsOfferAdaptiveStageRewardsTierConfigItem& season : item.adaptiveTierItems)
            for (EventsOfferStageRewardsTierConfigItem& tier : season.tiers)
                for (EventsOfferStageRewardsTierRewardConfigItem& row : tier.rewards)
                    row.requireCurrencyMilestoneBigInt =
                        StringExtensions::ParseToBigInteger(row.requireCurrencyMilestone);
}

}  // namespace Runtime
