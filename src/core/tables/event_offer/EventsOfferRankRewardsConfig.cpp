/*
 * Converts the ranking's thresholds for each data set; the rank rewards themselves need no
 * conversion here.
 */
#include "core/tables/event_offer/EventsOfferRankRewardsConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(EventsOfferRankRewardsConfig);

void EventsOfferRankRewardsConfig::Convert() {
    for (EventsOfferRankRewardsConfigItem& item : items) ConvertThresholds(item.thresholds);
}

}  // namespace Runtime
