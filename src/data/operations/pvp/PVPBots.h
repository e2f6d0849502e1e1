#pragma once
#include <string>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PVPPlayer;

struct PVPBotWishes {
    std::vector<std::string> names;  ///< it takes one out, so that no two bots share a name
    int minElo = 0, maxElo = 0;      ///< a `maxElo` of 0 sets no limit
    bool isTest = false;             ///< one that passes for a player, for the developers' tools
    int rankId = 0, seasonPlatform = 0, avatarId = 0;
    bool isWeak = false;
    std::vector<engine::Ref<PVPPlayer>> neighbours;  ///< in the ranking; the bot has another face and rating
};

/// Players that this device makes up.
struct PVPBots {
    /// Somebody like the player, and a little weaker. Its power and score are left at 0.
    static engine::Task<engine::Ref<PVPPlayer>> CreatePlayerWithFakeDataAsync(engine::Ref<PVPPlayer> localPVPPlayer,
                                                                              PVPBotWishes& wishes,
                                                                              engine::Token token);
    /// Changes what its gear is worth until it has this power, as far as gear can.
    static void FitGear(PVPPlayer& bot, float power);
    static std::string GetFakePlayerId();  ///< "0", "1" and so on, anew in every run
};

}  // namespace Runtime
