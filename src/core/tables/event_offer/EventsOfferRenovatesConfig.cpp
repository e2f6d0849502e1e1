/*
 * Parses the profit multipliers of renovated stalls, level by level.
 */
#include "core/tables/event_offer/EventsOfferRenovatesConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(EventsOfferRenovatesConfig);

void EventsOfferRenovatesConfig::Convert() {
    // All three loops go by reference, so the numbers are stored in the table's own levels, where
    // GetProfitMultiplier reads them.
    for (EventsOfferRenovatesConfigItem& item : items)
        for (EventsOfferRenovatesStallConfigItem& stall : item.stalls)
            for (EventsOfferRenovatesStallLevelConfigItem& level : stall.levels)
                level.profitMultiplyBigInt = StringExtensions::ParseToBigInteger(level.profitMultiply);
}

}  // namespace Runtime
