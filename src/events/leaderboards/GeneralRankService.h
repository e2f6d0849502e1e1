#pragma once
#include <string>

#include "data/documents/PVPPlayer.h"
#include "engine/task/Task.h"

namespace Runtime {

/// The hosted leaderboards.
class GeneralRankService : public engine::Shared {
public:
    void Initialize() {}
    /// None when nothing is hosted under this id. No device uploads its profile yet.
    engine::Task<engine::Ref<PVPPlayer>> GetDetailedPlayerInfo(int /*targetId*/, std::string /*userId*/) {
        co_return nullptr;
    }
};

}  // namespace Runtime
