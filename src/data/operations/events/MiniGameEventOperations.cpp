#include "data/operations/events/MiniGameEventOperations.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/events/ZombieZoneConfig.h"

namespace Runtime {

ZombieZoneConfigItem PlayerZombieHuntEventOperation::GetEarliestUnlockCondition() const {
    return Get<DataConfigManager>().GetData<ZombieZoneConfig>()->items.at(0);
}

}  // namespace Runtime
