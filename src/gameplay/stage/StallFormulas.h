#pragma once
#include <vector>

#include "engine/number/BigInt.h"

namespace Runtime {

struct DefaultConfigItem;
struct StageUpgradeConfigItem;
struct StallConfigItem;
struct StallStarConfig;

// Everything here is reckoned in single precision: balance values were set with its error.

/// How profit and price of a stall grow with its level.
struct LevelFactors {
    LevelFactors(const StallConfigItem& stall, const DefaultConfigItem& defaults, bool isInEventWorld = false);

    engine::BigInt ProfitAfter(int levels, engine::BigInt profit) const;
    engine::BigInt PriceAt(int level, const StallConfigItem& stall) const;

    float profit;
    float upgrade;
};

/// What its stars and the upgrades that are bought make of a stall.
struct StallRates {
    StallRates(const StallConfigItem& stall, int level, const std::vector<StallStarConfig>& stars,
               const DefaultConfigItem& defaults);
    void Apply(const StageUpgradeConfigItem& upgrade, int stallId);

    int star = 0;
    int machines = 0;
    float bonusProfit = 1;
    float produceTime = 0;
};

}  // namespace Runtime
