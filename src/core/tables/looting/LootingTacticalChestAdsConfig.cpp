/*
 * Invokes TABLE for the tactical draws for ads; its accessor is inline.
 */
#include "core/tables/looting/LootingTacticalChestAdsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingTacticalChestAdsConfig);

}  // namespace Runtime
