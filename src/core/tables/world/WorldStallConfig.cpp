#include "core/tables/world/WorldStallConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/world/WorldBalance.h"

namespace Runtime {

TABLE(WorldStallConfig);

void WorldStallConfig::buildIndex() { stageStallMachineMap = engine::indexRows(_items, &StageStallConfig::stageId); }

const StageStallConfig* WorldStallConfig::TryGetStallsMachines(int stageId) const {
    const StageStallConfig* own = stageStallMachineMap.find(stageId);
    const StageStallConfig* balanced = FindBalanced(&WorldBalanceRemoteConfigCollection::stalls, stageId,
                                                    [&](int id) { return stageStallMachineMap.find(id); });
    // The stage's map has places for its own stalls only, and one that can't be built would keep the player there.
    return own && own->stalls.size() != balanced->stalls.size() ? own : balanced;
}

void WorldStallConfig::Convert() {
    for (auto& [stageId, stage] : stageStallMachineMap)
        for (StallConfigItem& stall : stage.stalls) stall.Convert();
}

}  // namespace Runtime
