#include "core/tables/looting/LootingPetLevelConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetLevelConfig);

}  // namespace Runtime
