/*
 * Finds the rewards for a rank in the event's game.
 */
#include "core/tables/event_offer/EventsOfferMiniGameConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferMiniGameConfig);

const EventsOfferMiniGameRankRewardConfig& EventsOfferMiniGameItem::GetRankRewards(int rank) const {
    // Both ends count: a row from 4 to 10 holds ranks 4 and 10. A lowestRank of 0 is no open end
    // here.
    for (const EventsOfferMiniGameRankRewardConfig& row : rankRewards)
        if (row.highestRank <= rank && rank <= row.lowestRank) return row;
    return EmptyRow<EventsOfferMiniGameRankRewardConfig>();
}

}  // namespace Runtime
