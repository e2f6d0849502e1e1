/*
 * Parses the amounts of the stalls, kept as text in the table, into BigInt members. The table's
 * Convert walks data sets and stalls, and each stall then handles its own prices, stars and manual
 * levels. The text stays, so a second run gives the same numbers.
 */
#include "core/tables/event_offer/EventsOfferStallsConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(EventsOfferStallsConfig);

void EventsOfferStallsMachineConfigItem::Convert() {
    unlockGoldRequiredBigInt = StringExtensions::ParseToBigInteger(unlockGoldRequired);
    profitFactorBigInt = StringExtensions::ParseToBigInteger(profitFactor);
    for (EventsOfferStallsMachineStarConfigItem& star : stars)
        star.starBoostProfitBigInt = StringExtensions::ParseToBigInteger(star.starBoostProfit);
    // Milestones have no such loop, because their factor is a plain float.
    for (EventsOfferStallsMachineManualConfigItem& manual : manuals) {
        manual.manualProfitBigInt = StringExtensions::ParseToBigInteger(manual.manualProfit);
        manual.manualUpgradeBigInt = StringExtensions::ParseToBigInteger(manual.manualUpgrade);
    }
}

void EventsOfferStallsConfig::Convert() {
    for (EventsOfferStallsConfigItem& item : items)
        for (EventsOfferStallsMachineConfigItem& machine : item.machines) machine.Convert();
}

}  // namespace Runtime
