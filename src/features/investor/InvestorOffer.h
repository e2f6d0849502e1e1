#pragma once
#include "core/tables/event_offer/EventsOfferGeneralConfig.h"
#include "core/tables/features/InvestorConfig.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// What the investor brings and how often, on the map that is played.
struct InvestorOffer {
    static engine::BigInt Gold(const InvestorConfigItem& config);
    static int RollGems(const InvestorConfigItem& config);    ///< mostly 0
    static float Interval(const InvestorConfigItem& config);  ///< seconds between two visits

    /// The row for a stage of the event: the last one reached, else the first, else one of zeros.
    static EventsOfferInvestorConfigItem EventOfferRow(const std::vector<EventsOfferInvestorConfigItem>& rows,
                                                       int stage);
};

}  // namespace Runtime
