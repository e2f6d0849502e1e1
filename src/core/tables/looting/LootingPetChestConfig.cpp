#include "core/tables/looting/LootingPetChestConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingPetChestConfig);

}  // namespace Runtime
