#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime {

COMPONENT(LootingPVPArenaEntitiesManager);

}  // namespace Runtime
