#pragma once
#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "engine/number/BigInt.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct CloudRankData;
struct PVPPlayer;
struct PlayerMiniGameData;

/// Leaderboards as they were last read.
class PlayerGeneralRankOperation : public engine::Shared {
public:
    explicit PlayerGeneralRankOperation(engine::Ref<PlayerMiniGameData> data) : _data(std::move(data)) {}

    void UpdateCurrentValue(int targetEvent, const engine::BigInt& value);              ///< the score that was sent
    engine::BigInt GetLastTimeValueUpdate(int targetEvent) const;                       ///< that score; 0 at first
    void UpdateCloudRankData(int targetEvent, const engine::Ref<CloudRankData>& data);  ///< as read just now
    /// Or none. It is last season's until a table is joined, so use it only while a table's id is stored.
    engine::Ref<CloudRankData> GetCloudRankData(int targetEvent) const;
    void UpdateLastTimeUpdateInfo(int targetEvent, engine::DateTime time);
    engine::DateTime GetLastTimeUpdateInfo(int targetEvent) const;

    /// Forgets all but the table. Answers that are on their way are dropped.
    void ClearDataForNewSeason(int targetEvent);
    int TimesCleared(int targetEvent) const;

    /// A profile that was stored and isn't too old, or none.
    engine::Ref<PVPPlayer> TryGetPlayerData(int targetEvent, const std::string& playerId) const;
    void AddPlayer(int targetEvent, const engine::Ref<PVPPlayer>& playerData);

private:
    bool IsStale(int targetEvent, const std::string& playerId) const;

    engine::Ref<PlayerMiniGameData> _data;
    std::map<int, int> _timesCleared;
};

}  // namespace Runtime
