#pragma once
#include <string>

#include "data/operations/pvp/PVPProfiles.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

enum class PVPResultType { Successful = 0, Failed = 1 };

/// The arena's hosted side: keeps the saved player and the season's documents in step. A step that fails can be taken
/// again.
class PVPService : public engine::Shared {
public:
    void Initialize() { _newestPVPSeasonId = -1; }

    int64_t GetNewestSeasonId() const;  ///< 0 when there is no season
    void SetNewestSeason(int64_t newestPVPSeasonId) { _newestPVPSeasonId = newestPVPSeasonId; }
    int64_t NewestPVPSeasonId() const { return _newestPVPSeasonId; }  ///< the one that the steps below work in

    // The lobby's steps, in their order

    engine::Task<PVPResultType> CheckRankOldSeason(engine::Token token);
    engine::Task<PVPResultType> CheckAndInitPlayerInNewSeason(engine::Token token);
    engine::Task<PVPResultType> RunFindOpponentPlayersAndUpdateCurrentPlayerAsync(engine::Token token);
    engine::Task<PVPResultType> GetPlayersRankingInNewestSeasonAsync(engine::Token token);
    engine::Task<> UpdateDailyRewardAndRank();

    /// Somebody in the player's log, from the device or else read and kept. None when that fails.
    engine::Task<engine::Ref<PVPPlayer>> GetLogPlayer(std::string playerId, engine::Token token);

    // After a fight

    /// False when nothing was changed, because the player's document can't be read.
    engine::Task<bool> UpdateLocalPlayerEloOnServer(int deltaEloPoint, bool isRevenge, std::string opponentId);
    /// `isWin` and the change are the opponent's.
    engine::Task<> UpdateFightPlayerEloAndRecordLogOnServer(bool isWin, std::string fightPlayerId, int deltaEloPoint);

private:
    int64_t _newestPVPSeasonId = -1;
};

}  // namespace Runtime
