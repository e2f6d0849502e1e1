#pragma once
#include <cstdint>

#include "app/ui/WindowData.h"

namespace Runtime {

struct ZombieDetailModalData : IModalData {
    ZombieDetailModalData(int64_t zombieUid, int32_t zombieId, int32_t level, bool seeInfoOnly)
        : zombieUid(zombieUid), zombieId(zombieId), level(level), seeInfoOnly(seeInfoOnly) {}
    int64_t zombieUid;  ///< of the player's stack
    int32_t zombieId;
    int32_t level;     ///< read only with the next
    bool seeInfoOnly;  ///< a kind of zombie, or another player's: nothing can be done with it
};

struct SellZombiePetConfirmData : IModalData {
    explicit SellZombiePetConfirmData(int64_t zombieUid) : zombieUid(zombieUid) {}
    int64_t zombieUid;
};

}  // namespace Runtime
