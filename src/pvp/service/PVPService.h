#pragma once
#include <string>

#include "engine/task/Task.h"

namespace Runtime {

/// The arena's hosted side.
class PVPService : public engine::Shared {
public:
    void Initialize() {}

    // After a fight. No season is hosted yet, so there is no document to read and nothing changes.
    engine::Task<> UpdateLocalPlayerEloOnServer(int /*deltaEloPoint*/, bool /*isRevenge*/, std::string /*opponentId*/) {
        return {};
    }
    engine::Task<> UpdateFightPlayerEloAndRecordLogOnServer(bool /*isWin*/, std::string /*fightPlayerId*/,
                                                            int /*deltaEloPoint*/, bool /*isRevenge*/) {
        return {};
    }
};

}  // namespace Runtime
