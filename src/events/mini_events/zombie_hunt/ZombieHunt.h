#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerZombieHuntEventOperation;
struct LootingZombieConfigItem;
struct ZombieZoneConfigItem;

/// What the windows of the hunt share.
struct ZombieHunt {
    static PlayerZombieHuntEventOperation& Operation();
    /// Until then a visit takes no gems, and every spot hides the first zombie behind an easy catch.
    static bool IsIntroduced();

    static bool IsLocked(const ZombieZoneConfigItem& zone);
    static std::string StageOf(const ZombieZoneConfigItem& zone);  ///< "Old Harbour (1-6)"
    static std::string UnlockText(const ZombieZoneConfigItem& zone);
    /// By the odds of the player's camp, one that was met as a boss. Where none of that rarity lives, one of the next
    /// lower; and none twice before all others.
    static int DrawZombie(const std::vector<LootingZombieConfigItem>& ofZone, const std::vector<int>& drawn);

    /// Closes all above this window, as soon as nothing moves.
    static engine::Task<> BackTo(std::string modalId);
};

/// Holds a picture for each zone, the first zone's first.
struct ZombieHuntZonePictures : engine::Component {
    std::vector<engine::Ref<engine::Object>> _pictures;

    void Show(int zoneId);

    FIELDS(ZombieHuntZonePictures, _pictures)
};

}  // namespace Runtime
