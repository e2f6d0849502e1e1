#pragma once
#include "core/types/Resources.h"
#include "data/operations/Refusal.h"

namespace Runtime {

struct StageUpgradeConfigItem;

/// The upgrades of the stage that is played: why one can't be bought, and the buying. Callers save.
struct StageUpgradeSale {
    static MoneyType Money();  ///< in which their prices stand
    static Refusal WhyNot(const StageUpgradeConfigItem& upgrade);
    static Refusal Buy(const StageUpgradeConfigItem& upgrade);

    // For those who lack that money
    static int GemPrice();
    static Refusal BuyForGems(const StageUpgradeConfigItem& upgrade);
    static Refusal Give(StageUpgradeConfigItem upgrade);  ///< for an ad
};

}  // namespace Runtime
