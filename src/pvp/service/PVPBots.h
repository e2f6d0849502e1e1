#pragma once
#include <string>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PVPPlayer;

struct PVPBotWishes {
    std::vector<std::string> names;  ///< it gets one of them
    int minElo = 0, maxElo = 0;
    bool isTest = false;
    int rankId = 0, seasonPlatform = 0, avatarId = 0;
    bool isWeak = false;
};

/// Players that this device makes up.
struct PVPBots {
    /// A name, a face and the player's own level. Bots wear no gear yet.
    static engine::Task<engine::Ref<PVPPlayer>> CreatePlayerWithFakeDataAsync(engine::Ref<PVPPlayer> localPVPPlayer,
                                                                              PVPBotWishes wishes, engine::Token token);
};

}  // namespace Runtime
