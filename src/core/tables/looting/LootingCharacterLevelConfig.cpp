#include "core/tables/looting/LootingCharacterLevelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingCharacterLevelConfig);

}  // namespace Runtime
