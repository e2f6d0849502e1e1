#pragma once
#include <string>

#include "core/resources/ResourceData.h"
#include "core/types/Quests.h"
#include "engine/base/Math.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerWorldOperation;

/// What many windows say, show and lead to.
struct DataUtils {
    /// Whether the player is beyond this stage, or on it with the stall at this level; stall 0 asks for none.
    static bool CheckNormalTriggeredCondition(int requiredWorldId, int requiredStageId, int requiredStallId,
                                              int requiredStallLevel, const PlayerWorldOperation& playerWorldOperation);

    // Words, in the player's language: ui/common/Wording.cpp
    static std::string GetQuestShortDescription(QuestType type, int targetId, const engine::BigInt& requireNumber);
    static std::string GetWorldName(int worldId);
    static std::string GetStageName(int worldId, int stageId);

    // Ways: ui/common/GoTo.cpp

    /// Leads the player to where a quest can be advanced.
    static void TriggerGoToQuest(QuestType type, int targetId);
    /// Moves the camera to a stall and, if wanted, taps it.
    static engine::Task<> ScrollToTarget(int targetId, bool clicked);

    /// Tells the player, or leads to where there is more.
    static void TriggerGoToLackResource(MoneyType moneyType, bool direct = true);

    /// Starts the game anew on what is saved on this device, for example in another language.
    static engine::Task<> ReloadGame();

    // Rewards: ui/common/DisplayRewards.cpp

    /// Shows what was granted already: one thing flies from its place, several are listed in a window.
    static void DisplayRewards(const ResourceRows& rewards, const engine::vec3& spawnPosition, bool worldSpace = false,
                               bool shouldOpenPopup = false, const std::string& title = {});
};

}  // namespace Runtime
