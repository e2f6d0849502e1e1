#include "data/operations/DataUtils.h"

#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerWorldOperation.h"

namespace Runtime {

bool DataUtils::CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel,
                                              const PlayerWorldOperation& playerWorldOperation) {
    const std::pair current(playerWorldOperation.CurrentWorldId(), playerWorldOperation.CurrentStageId());
    const std::pair required(requiredWorldId, requiredStageId);
    if (current != required) return current > required;
    if (requiredStallId == 0) return true;
    const engine::Ref<PlayerStallData> stall = playerWorldOperation.TryGetStallData(requiredStallId);
    return stall && stall->Level >= requiredStallLevel;
}

}  // namespace Runtime
