/*
 * Sets up the table of event upgrades, whose rows come from WorldUpgradeConfig.
 */
#include "core/tables/events/UpgradesEventWorldConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(UpgradesEventWorldConfig);

}  // namespace Runtime
