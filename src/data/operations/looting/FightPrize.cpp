/*
 * Counts one free chest up in Keep, swaps it in Renew and takes it back in Claim, which then adds
 * the chosen chest together with its source. The three share no state but the box counts in the
 * save. Claim works out the free chest from the current world and stage, so once these have moved
 * on since Keep, Renew has to come first.
 */
#include "data/operations/looting/FightPrize.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

PlayerResourceOperation& Boxes() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

ResourceId FreeChest(bool isArena) {
    const FightRewardsConfigItem& chests = FightPrize::Chests();
    return {ResourceType::GachaBox, uint16_t(isArena ? chests.arenaFreeChestId : chests.bossFightFreeChestId)};
}

/// Unseen by quests, analytics and windows: the player doesn't know of it.
void Change(ResourceId chest, int by) { Boxes().SetResource(chest, Boxes().GetResource(chest) + by, false); }

}  // namespace

const FightRewardsConfigItem& FightPrize::Chests() {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    return Get<DataConfigManager>().GetData<FightRewardsConfig>()->GetData(world.CurrentWorldId(),
                                                                           world.CurrentStageId());
}

ResourceId FightPrize::Keep(bool isArena) {
    const ResourceId chest = FreeChest(isArena);
    Change(chest, 1);
    return chest;
}

bool FightPrize::Renew(ResourceId kept, bool isArena) {
    // Asked before the count is touched: with none left, taking one more would bring it to -1.
    if (Boxes().GetResource(kept) < 1) return false;
    Change(kept, -1);
    Keep(isArena);
    return true;
}

void FightPrize::Claim(bool isArena, int32_t chestId, ResourceEarnSourceType source) {
    Change(FreeChest(isArena), -1);
    Boxes().AddResource(ResourceId(ResourceType::GachaBox, uint16_t(chestId)), 1, source);
}

}  // namespace Runtime
