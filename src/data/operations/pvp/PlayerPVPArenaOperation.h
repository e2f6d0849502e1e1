#pragma once
#include "engine/task/Task.h"

namespace Runtime {

class PlayerSettingsOperation;
struct PVPPlayer;
struct PlayerAuthData;
struct PlayerPVPArenaData;

/// The player's side of the arena.
class PlayerPVPArenaOperation : public engine::Shared {
public:
    PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data, engine::Ref<PlayerAuthData> authData,
                            engine::Ref<PlayerSettingsOperation> settingsOperation);

    engine::Task<> InitQuests() { co_return; }
    void SetBellId(int bellId);
    int Rank() const;  ///< the arena of this season, 1 to 6
    /// Who the player is and where in the arena, made anew. It tells nothing of gear yet.
    engine::Ref<PVPPlayer> GetMyCurrentPlayer() const;

private:
    engine::Ref<PlayerPVPArenaData> _data;
    engine::Ref<PlayerAuthData> _authData;
    engine::Ref<PlayerSettingsOperation> _settingsOperation;
};

}  // namespace Runtime
