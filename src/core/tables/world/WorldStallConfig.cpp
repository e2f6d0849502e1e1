#include "core/tables/world/WorldStallConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/world/WorldBalance.h"

namespace Runtime {

TABLE(WorldStallConfig);

void WorldStallConfig::buildIndex() { stageStallMachineMap = engine::indexRows(_items, &StageStallConfig::stageId); }

const StageStallConfig* WorldStallConfig::TryGetStallsMachines(int stageId) const {
    return FindBalanced(&WorldBalanceRemoteConfigCollection::stalls, stageId,
                        [&](int id) { return stageStallMachineMap.find(id); });
}

void WorldStallConfig::Convert() {
    for (auto& [stageId, stage] : stageStallMachineMap)
        for (StallConfigItem& stall : stage.stalls) stall.Convert();
}

}  // namespace Runtime
