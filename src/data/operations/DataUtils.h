#pragma once

namespace Runtime {

class PlayerWorldOperation;

struct DataUtils {
    /// Whether the player is beyond this stage, or on it with the stall at this level; stall 0 asks for none.
    static bool CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel, const PlayerWorldOperation& playerWorldOperation);
};

}  // namespace Runtime
