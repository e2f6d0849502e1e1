#include "data/operations/looting/FightPrize.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

/// Unseen by quests, analytics and windows: the player doesn't know of it.
void ChangeKeptChest(bool isArena, int by) {
    PlayerResourceOperation& boxes = *Get<SaveLoadManager>().PlayerResourceOperation;
    const FightRewardsConfigItem& chests = FightPrize::Chests();
    const ResourceId free(ResourceType::GachaBox,
                          uint16_t(isArena ? chests.arenaFreeChestId : chests.bossFightFreeChestId));
    boxes.SetResource(free, boxes.GetResource(free) + by, false);
}

}  // namespace

const FightRewardsConfigItem& FightPrize::Chests() {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    return Get<DataConfigManager>().GetData<FightRewardsConfig>()->GetData(world.CurrentWorldId(),
                                                                           world.CurrentStageId());
}

void FightPrize::Keep(bool isArena) { ChangeKeptChest(isArena, 1); }

void FightPrize::Claim(bool isArena, int32_t chestId, ResourceEarnSourceType source) {
    ChangeKeptChest(isArena, -1);
    Get<SaveLoadManager>().PlayerResourceOperation->AddResource(ResourceId(ResourceType::GachaBox, uint16_t(chestId)),
                                                                1, source);
}

}  // namespace Runtime
