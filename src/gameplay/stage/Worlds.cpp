/*
 * Decides whether there is a further map to go to, and moves the player on from a finished stage.
 * Going on pays the rewards first, then settles the tutorial and the save, logs the time played
 * and finally publishes the stage change.
 */
#include "gameplay/stage/Worlds.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/The.h"
#include "engine/templates/Templates.h"

namespace Runtime {

// The limit is tested first, so for the last allowed world no map is looked up.
bool HasWorldAfter(int worldId) { return worldId < Constants::MAX_WORLD && HasMap(worldId + 1, 1); }

bool HasMap(int worldId, int stageId) {
    const std::string map = PrefabKeys::GetStage(Constants::GetVisualWorldId(worldId), stageId);
    return engine::the<engine::Templates>().markup(map) != nullptr;
}

void GoOnFromStage(int worldId, int stageId, const ResourceRows& rewards, bool isNextWorld) {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    // The source id joins world and stage in one number: stage 3 of world 2 gives "2003".
    if (!rewards.empty())
        save.PlayerResourceOperation->AddResources(rewards, ResourceEarnSourceType::CompleteStage,
                                                   std::to_string(worldId * 1000 + stageId));
    // The check also completes the tutorial, so it is skipped altogether when the player moves to
    // the next world.
    const bool isLearnt =
        !isNextWorld && save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::UPGRADE_TO_NEXT_MAP);
    if (isNextWorld || isLearnt) Get<SaveLoadManager>().Save(false, false);
    Get<FirebaseManager>().LogEvent("map_period", {{"period_sec", save.PlayerWorldOperation->PlayTime()}});
    // By default the next stage of the same world; a new world starts at its stage 1.
    ChangeStageMessage change{worldId, worldId, stageId + 1, false, true};
    if (isNextWorld) change = {worldId, worldId + 1, 1, true, true};
    WorldMessenger::Publish(GameplayScope{}, change);
}

}  // namespace Runtime
