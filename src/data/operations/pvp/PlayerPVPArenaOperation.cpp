#include "data/operations/pvp/PlayerPVPArenaOperation.h"

#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/PlayerSettingsOperation.h"

namespace Runtime {

PlayerPVPArenaOperation::PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data,
                                                 engine::Ref<PlayerAuthData> authData,
                                                 engine::Ref<PlayerSettingsOperation> settingsOperation)
    : _data(std::move(data)), _authData(std::move(authData)), _settingsOperation(std::move(settingsOperation)) {
    if (_data->SeasonStartRank == 0) _data->SeasonStartRank = 1;
}

void PlayerPVPArenaOperation::SetBellId(int bellId) { _data->BellId = bellId; }

int PlayerPVPArenaOperation::Rank() const { return _data->SeasonStartRank; }

engine::Ref<PVPPlayer> PlayerPVPArenaOperation::GetMyCurrentPlayer() const {
    const auto me = engine::make<PVPPlayer>();
    me->PlayerId = _settingsOperation->PlayerId();
    me->PlayerName = _authData->PlayerName;
    me->SeasonId = _data->SeasonId;
    me->SeasonTableId = _data->SeasonTableId;
    me->SeasonStartRank = _data->SeasonStartRank;
    me->SeasonPlatform = _data->SeasonPlatform;
    me->SeasonTableRangeType = _data->SeasonRangeType;
    me->SeasonLogData = _data->SeasonLogData;
    me->PlayDay = _data->PlayDay;
    me->BellId = _data->BellId;
    me->Elo = _data->Elo;
    return me;
}

}  // namespace Runtime
