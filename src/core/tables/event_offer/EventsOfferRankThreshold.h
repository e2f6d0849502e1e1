#pragma once
#include <string>

#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// An amount that a range of ranks asks for. Rankings show it as a row of its own.
struct EventsOfferRankThresholdConfigItem {
    int32_t thresholdId = 0, thresholdHighestRank = 0, thresholdLowestRank = 0;
    std::string requireCurrency;           ///< as text, since it may exceed 64 bits
    engine::BigInt requireCurrencyBigInt;  ///< filled when the table is converted
    FIELDS(EventsOfferRankThresholdConfigItem, thresholdId, thresholdHighestRank, thresholdLowestRank, requireCurrency,
           requireCurrencyBigInt)
};

}  // namespace Runtime
