/*
 * Holds the rules that the hunt's windows share: whether a zone is open, how its stage is written,
 * which zombie hides in a spot and how to get back to a window. The functions keep no state of
 * their own and read the player's progress from the save on each call.
 */
#include "events/mini_events/zombie_hunt/ZombieHunt.h"

#include <map>

#include "app/ui/Window.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/number/Random.h"
#include "events/mini_events/games/GameParts.h"

namespace Runtime {

COMPONENT(ZombieHuntZonePictures);

PlayerZombieHuntEventOperation& ZombieHunt::Operation() {
    return *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
}

bool ZombieHunt::IsIntroduced() {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(TutorialId::INTRODUCE_ZOMBIE_HUNT);
}

// Pairs compare the world first and the stage only on a tie. For a zone at 2-1, a player at 1-9 is
// locked out, while one at 2-1 or 3-1 gets in.
bool ZombieHunt::IsLocked(const ZombieZoneConfigItem& zone) {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    return std::pair(world.CurrentWorldId(), world.CurrentStageId()) <
           std::pair(zone.unlockWorldId, zone.unlockStageId);
}

std::string ZombieHunt::StageOf(const ZombieZoneConfigItem& zone) {
    return formatText("{0} ({1}-{2})", Words(LocalizeKeys::GetStageName(zone.unlockWorldId, zone.unlockStageId)),
                      zone.unlockWorldId, zone.unlockStageId);
}

std::string ZombieHunt::UnlockText(const ZombieZoneConfigItem& zone) {
    return formatText(Words("unlock_at_with_value"), InColor("hint", StageOf(zone)));
}

// First draws a rarity, then a zombie of it. `ofZone` must not be empty, since the fallback takes
// its minimum.
int ZombieHunt::DrawZombie(const std::vector<LootingZombieConfigItem>& ofZone, const std::vector<int>& drawn) {
    const auto rates = Operation().GetRarityChestConfigItem().rarityRates;
    std::vector<float> weights;
    for (const auto& rate : rates) weights.push_back(rate.rarityChestRarityRate);
    // The weights were added in the order of `rates`, so the drawn index fits both lists.
    const RarityType rarity = rates.at(MathHelper::RandomChoiceFollowingDistribution(weights)).rarityChestRarityType;

    // Serves as an upper bound on ids: with 5 here, zombie 6 can't be drawn yet.
    const int met = Get<SaveLoadManager>().PlayerLootingOperation->LootingEnemyIdNumber();
    std::map<RarityType, std::vector<int>> pools;
    for (const LootingZombieConfigItem& zombie : ofZone)
        if (zombie.rarity <= rarity && zombie.id <= met) pools[zombie.rarity].push_back(zombie.id);
    // When nobody qualifies, the zone's least rare zombie is taken, even if its id is above `met`
    // or it was drawn before.
    if (pools.empty()) return std::ranges::min(ofZone, {}, &LootingZombieConfigItem::rarity).id;

    // The map is sorted by rarity and has no empty pools, so its last entry is the rarest one
    // within the drawn limit.
    const std::vector<int>& pool = pools.rbegin()->second;
    std::vector<int> fresh = pool;
    std::erase_if(fresh, [&](int id) { return std::ranges::count(drawn, id) > 0; });
    // From a pool of 4 and 7 with 4 drawn, only 7 is left; once both are drawn, both may come
    // again.
    const std::vector<int>& choice = fresh.empty() ? pool : fresh;
    return choice[engine::Random::range(0, int(choice.size()))];
}

// Takes the id by value, as the coroutine needs it after the wait. The window is looked up only
// then, and if it has closed meanwhile nothing happens.
Task<> ZombieHunt::BackTo(std::string modalId) {
    co_await UIManager::Idle();
    if (const Ref<engine::Modal> modal = Get<UIManager>().FindModal(modalId))
        WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, modal));
}

void ZombieHuntZonePictures::Show(int zoneId) { ShowOnlyNumber(_pictures, zoneId); }

}  // namespace Runtime
