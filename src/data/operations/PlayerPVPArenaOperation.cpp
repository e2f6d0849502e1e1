/*
 * Prepares the arena document for use and stores the player's chosen bell id in it.
 */
#include "data/operations/PlayerPVPArenaOperation.h"

#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/PlayerSettingsOperation.h"

namespace Runtime {

PlayerPVPArenaOperation::PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data,
                                                 engine::Ref<PlayerAuthData> authData,
                                                 engine::Ref<PlayerSettingsOperation> settingsOperation)
    : _data(std::move(data)), _authData(std::move(authData)), _settingsOperation(std::move(settingsOperation)) {
    // Ranks start at 1, so a start rank of 0 is raised to 1 and a nonzero one stays as it is.
    if (_data->SeasonStartRank == 0) _data->SeasonStartRank = 1;
}

void PlayerPVPArenaOperation::SetBellId(int bellId) { _data->BellId = bellId; }

}  // namespace Runtime
