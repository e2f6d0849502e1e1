#pragma once
#include <string>

#include "engine/base/Ref.h"

namespace Runtime {

struct PVPPlayer;
struct PlayerMiniGameData;

/// Leaderboards as they were last read.
class PlayerGeneralRankOperation : public engine::Shared {
public:
    explicit PlayerGeneralRankOperation(engine::Ref<PlayerMiniGameData> data) : _data(std::move(data)) {}

    /// A profile that was stored and isn't too old, or none.
    engine::Ref<PVPPlayer> TryGetPlayerData(int targetEvent, const std::string& playerId) const;
    void AddPlayer(int targetEvent, const engine::Ref<PVPPlayer>& playerData);

private:
    bool IsStale(int targetEvent, const std::string& playerId) const;

    engine::Ref<PlayerMiniGameData> _data;
};

}  // namespace Runtime
