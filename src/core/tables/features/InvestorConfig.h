/*
 * Describes the investor: how long he stays, the pause between visits, and the profit and gems he
 * brings.
 */
#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// The wandering investor.
struct InvestorConfigItem {
    float lifeTime = 0, interval = 0;  ///< seconds
    float profitFactor = 0;
    int32_t gemMinValue = 0, gemMaxValue = 0;
    int32_t finalAdsBonusGem = 0, adsBonusNumberRequired = 0;
    FIELDS(InvestorConfigItem, lifeTime, interval, profitFactor, gemMinValue, gemMaxValue, finalAdsBonusGem,
           adsBonusNumberRequired)
};

struct InvestorConfig : engine::Table {
    std::vector<InvestorConfigItem> items;

    // Reads the first row only and throws std::out_of_range when there is none.
    const InvestorConfigItem& Data() const { return items.at(0); }
    FIELDS(InvestorConfig, items)
};

}  // namespace Runtime
