/*
 * Parses the buff multipliers and automation prices of the managers' card levels into big
 * integers.
 */
#include "core/tables/event_offer/EventsOfferManagersConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(EventsOfferManagersConfig);

void EventsOfferManagersConfig::Convert() {
    for (EventsOfferManagersConfigItem& item : items)
        for (EventsOfferManagersCardConfigItem& card : item.cards)
            for (EventsOfferManagersCardLevelConfigItem& level : card.levels) {
                // FIELDS lists the texts but not these two numbers, so they keep their default
                // value until Convert has run.
                level.buffMultiplierBigInt = StringExtensions::ParseToBigInteger(level.buffMultiplier);
                level.autoClaimPriceBigInt = StringExtensions::ParseToBigInteger(level.autoClaimPrice);
            }
}

}  // namespace Runtime
