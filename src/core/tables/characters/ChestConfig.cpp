/*
 * Tells boss fight chests by the digits of their id.
 */
#include "core/tables/characters/ChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ChestConfig);

bool ChestConfigItemExtentions::IsBossFightReward(const ChestConfigItem& chest) {
    // Id 207 splits into kind 7 and tier 2 and matches; 407 has tier 4 and does not.
    const int kind = chest.id % 100, tier = chest.id / 100;
    return (kind == 7 || kind == 8) && tier >= 1 && tier <= 3;
}

}  // namespace Runtime
