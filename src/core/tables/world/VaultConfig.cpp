/*
 * Works out what a vault buff gives at a level and what an upgrade costs.
 */
#include "core/tables/world/VaultConfig.h"

#include <cmath>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(VaultConfig);

// Levels above maxLevel count as maxLevel, and below 1 only the initial value is left. With
// initial 0, base 10 and level 3, a step of 5 adds up to 20, while a multiplying step of 2 gives
// 40.
float VaultConfigItem::GetBuffValue(int level) const {
    const int reached = std::min(level, maxLevel);
    if (reached < 1) return initBuffValue;
    if (isMultiplyStep)
        return initBuffValue + float(double(baseBuffValue) * std::pow(double(buffValueStep), reached - 1));
    return initBuffValue + baseBuffValue + buffValueStep * float(reached - 1);
}

// The factor is multiplied by 0, 1, 2, 4, 6 for levels 1 to 5, so the increase itself grows at
// every second level.
int64_t VaultConfigItems::GetUpgradePrice(int level) const {
    const int64_t half = (level - 1) / 2, rest = (level - 1) % 2;
    return upgradePriceFactor * (half + rest) * (half + 1);
}

}  // namespace Runtime
