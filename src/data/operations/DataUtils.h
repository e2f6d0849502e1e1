#pragma once
#include <string>

#include "core/resources/ResourceData.h"
#include "engine/base/Math.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerWorldOperation;

struct DataUtils {
    /// Whether the player is beyond this stage, or on it with the stall at this level; stall 0 asks for none.
    static bool CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel, const PlayerWorldOperation& playerWorldOperation);

    /// Shows what the player has just been granted: it flies from there to where it is counted.
    static void DisplayRewards(const ResourceRows& rewards, engine::vec3 spawnPosition, bool worldSpace = false);
    /// Tells the player, or leads to where there is more.
    static void TriggerGoToLackResource(MoneyType moneyType, bool direct = true);

    /// Starts the game anew on what is saved on this device, for example in another language.
    static engine::Task<> ReloadGame();
};

}  // namespace Runtime
