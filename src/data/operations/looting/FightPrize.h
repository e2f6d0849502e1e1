#pragma once
#include "core/resources/ResourceId.h"
#include "core/types/Tracking.h"

namespace Runtime {

struct FightRewardsConfigItem;

/// The chest of a won fight. The free one lies among the player's boxes until he has chosen: a game that ends
/// meanwhile takes nothing from him.
struct FightPrize {
    /// The chests of the stage that the player has reached.
    static const FightRewardsConfigItem& Chests();
    static ResourceId Keep(bool isArena);  ///< with the win, before it is saved; answers the chest
    /// Before a choice that comes later: the chest is now that of the stage reached meanwhile. False when the player
    /// has opened it.
    static bool Renew(ResourceId kept, bool isArena);
    /// Gives the chosen chest for the one that was kept.
    static void Claim(bool isArena, int32_t chestId, ResourceEarnSourceType source);
};

}  // namespace Runtime
