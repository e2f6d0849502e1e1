#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/world/WorldWithTemplateConfig.h"

namespace Runtime {

/// The stage being played, put together from the tables when it is loaded.
struct StageInfo {
    int32_t worldId = 0;  ///< of the world's art set
    int32_t stageId = 0;
    int64_t startGold = 0;
    float optimalPlay = 0;
    engine::BigInt completeStageGoldRequired;
    std::vector<StallWithFood> stalls;
    ResourceRows completeRewards;
};

}  // namespace Runtime
