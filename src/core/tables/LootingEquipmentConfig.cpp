/*
 * Invokes the TABLE macro for LootingEquipmentConfig inside namespace Runtime.
 */
#include "core/tables/LootingEquipmentConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingEquipmentConfig);

}  // namespace Runtime
