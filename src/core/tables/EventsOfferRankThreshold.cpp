/*
 * Parses the required currency of each threshold row from text into its big integer, changing the
 * rows in place.
 */
#include "core/tables/EventsOfferRankThreshold.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

void ConvertThresholds(std::vector<EventsOfferRankThresholdConfigItem>& thresholds) {
    for (EventsOfferRankThresholdConfigItem& row : thresholds)
        row.requireCurrencyBigInt = StringExtensions::ParseToBigInteger(row.requireCurrency);
}

}  // namespace Runtime
