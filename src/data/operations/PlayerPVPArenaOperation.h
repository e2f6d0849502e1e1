/*
 * Declares the arena operation, which shares the arena document, the account data and the settings
 * operation with its creator.
 */
#pragma once
#include "engine/task/Task.h"

namespace Runtime {

class PlayerSettingsOperation;
struct PlayerAuthData;
struct PlayerPVPArenaData;

/// The player's side of the arena.
class PlayerPVPArenaOperation : public engine::Shared {
public:
    // Defined in the .cpp because it reads a field of PlayerPVPArenaData, which is only forward
    // declared here.
    PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data, engine::Ref<PlayerAuthData> authData,
                            engine::Ref<PlayerSettingsOperation> settingsOperation);

    engine::Task<> InitQuests() { co_return; }
    void SetBellId(int bellId);

private:
    engine::Ref<PlayerPVPArenaData> _data;
    engine::Ref<PlayerAuthData> _authData;
    engine::Ref<PlayerSettingsOperation> _settingsOperation;
};

}  // namespace Runtime
