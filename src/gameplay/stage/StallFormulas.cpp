/*
 * Derives a stall's profit, price, production time and bonus from its level, its stars and the
 * upgrades bought. One part holds the growth factors per level; the other starts from the star
 * table and is then changed in place, one upgrade per call. Nothing here touches the saved game.
 */
#include "gameplay/stage/StallFormulas.h"

#include <cmath>

#include "core/tables/world/DefaultConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/tables/world/WorldUpgradeConfig.h"
#include "core/util/MathHelper.h"

namespace Runtime {

using engine::BigInt;

LevelFactors::LevelFactors(const StallConfigItem& stall, const DefaultConfigItem& defaults, bool isInEventWorld)
    : profit(stall.customFactor ? stall.customGoldProfitFactor : defaults.goldProfitFactor),
      upgrade(stall.customFactor ? stall.customGoldUpgradeFactor
              : isInEventWorld   ? defaults.goldUpgradeFactorWorldEvent
                                 : defaults.goldUpgradeFactor) {}

// Rounds up at each level, so three levels at once equal three single ones. With a factor of 1.5,
// a profit of 3 becomes 5 and then 8, where 3 times 2.25 rounded once would give 7.
BigInt LevelFactors::ProfitAfter(int levels, BigInt profitNow) const {
    for (int i = 0; i < levels; ++i) profitNow = MathHelper::MultiplyCeil(profitNow, profit);
    return profitNow;
}

// Level 1 costs the base price. Unlike profit, this is rounded once: base 100 with a factor of 2
// gives 800 at level 4.
BigInt LevelFactors::PriceAt(int level, const StallConfigItem& stall) const {
    return MathHelper::MultiplyCeil(stall.baseGoldUpgradeRequiredBigInt, std::pow(double(upgrade), level - 1));
}

StallRates::StallRates(const StallConfigItem& stall, int level, const std::vector<StallStarConfig>& stars,
                       const DefaultConfigItem& defaults)
    : produceTime(stall.orderProduceTime) {
    // The last row that fits wins, so rows must stand in rising order of required level. If none
    // fits, star and machines stay 0 and the bonus is 1.
    for (const StallStarConfig& row : stars)
        if (row.starLevelRequired <= level) star = row.star, machines = row.starMachineNumber;
    bonusProfit = std::pow(defaults.bonusProfitScaleMachineStar, float(star));
}

void StallRates::Apply(const StageUpgradeConfigItem& upgrade, int stallId) {
    using enum UpgradeType;
    const bool isForIt = upgrade.target == stallId;
    const UpgradeType type = upgrade.upgradeType;
    if (type == DecreaseProduceTimeAll || (type == DecreaseProduceTime && isForIt)) produceTime *= upgrade.buffValue;
    if (type == BonusProfitAll || (type == BonusProfit && isForIt)) bonusProfit *= upgrade.buffValue;
}

}  // namespace Runtime
