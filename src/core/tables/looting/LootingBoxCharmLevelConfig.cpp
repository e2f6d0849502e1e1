#include "core/tables/looting/LootingBoxCharmLevelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingBoxCharmLevelConfig);

}  // namespace Runtime
