#include "core/tables/looting/LootingBoxLevelUpConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingBoxLevelUpConfig);

}  // namespace Runtime
