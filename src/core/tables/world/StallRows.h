#pragma once
#include "core/tables/Rows.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// A star of a stall: the level that reaches it and how many machines the stall has from then on.
struct StallStarConfig {
    int32_t star = 0, starLevelRequired = 0, starMachineNumber = 0;
    FIELDS(StallStarConfig, star, starLevelRequired, starMachineNumber)
};

/// What a stall costs and earns. The texts are the design data; code reads the numbers made from them.
struct StallPrices {
    std::string baseGoldProfit, unlockGoldRequired, baseGoldUpgradeRequired;
    engine::BigInt baseGoldProfitBigInt, unlockGoldRequiredBigInt, baseGoldUpgradeRequiredBigInt;

    void Convert();
    FIELDS(StallPrices, baseGoldProfit, unlockGoldRequired, baseGoldUpgradeRequired)
};

}  // namespace Runtime
