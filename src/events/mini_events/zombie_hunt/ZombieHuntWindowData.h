/*
 * Carries the arguments of the zone, gameplay and result windows: the opener builds them, and the
 * window reads them while it initializes.
 */
#pragma once
#include <functional>
#include <vector>

#include "app/ui/WindowData.h"

namespace Runtime {

/// The zone that is described or visited.
struct ZombieHuntZoneData : IModalData {
    explicit ZombieHuntZoneData(int zoneId) : zoneId(zoneId) {}
    int zoneId;
};

struct ZombieHuntGameplayModalData : IModalData {
    ZombieHuntGameplayModalData(int zombieId, int zoneId, bool isLastAttempt)
        : zombieId(zombieId), zoneId(zoneId), isLastAttempt(isLastAttempt) {}
    int zombieId, zoneId;
    bool isLastAttempt;  ///< its result ends the visit
};

struct ZombieHuntCatchResultModalData : IModalData {
    explicit ZombieHuntCatchResultModalData(std::vector<int> caughtZombieIds, std::function<void()> closeAction = {})
        : caughtZombieIds(std::move(caughtZombieIds)), closeAction(std::move(closeAction)) {}
    std::vector<int> caughtZombieIds;
    // May be empty; the result window then closes without a further step. After the last attempt
    // it leads on to the summary.
    std::function<void()> closeAction;
};

}  // namespace Runtime
