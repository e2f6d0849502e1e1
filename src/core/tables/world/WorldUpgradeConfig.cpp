/*
 * Finds the upgrades that a stage sells, through the remote balance, and turns their prices from
 * text into big numbers.
 */
#include "core/tables/world/WorldUpgradeConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/world/WorldBalance.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(WorldUpgradeConfig);

// Works in place on a plain list and is declared in the header, so other tables with such upgrade
// rows can call it too.
void ConvertUpgrades(std::vector<StageUpgradeConfigItem>& upgrades) {
    for (StageUpgradeConfigItem& upgrade : upgrades)
        upgrade.goldRequiredBigInt = StringExtensions::ParseToBigInteger(upgrade.goldRequired);
}

const StageUpgradesConfigItem& WorldUpgradeConfig::GetUpgrades(int stageId) const {
    return BalancedRow(items, &WorldBalanceRemoteConfigCollection::upgrades, stageId);
}

void WorldUpgradeConfig::Convert() {
    for (StageUpgradesConfigItem& stage : items) ConvertUpgrades(stage.upgrades);
}

}  // namespace Runtime
