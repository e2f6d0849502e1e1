#pragma once
#include <string>

#include "data/documents/BasePlayerComponent.h"
#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/ProtectedInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// A fight in a season log.
struct PVPLogItemData {
    std::string PlayerId;  ///< the attacker
    bool IsWin = false;    ///< the log's owner won
    int32_t DeltaEloPoint = 0;
    int64_t LogTime = 0;  ///< Unix seconds

    static void describe(engine::Fields<PVPLogItemData>& f);
};

/// The player's own side of the arena.
struct PlayerPVPArenaData : BasePlayerComponent {
    engine::List<engine::Ref<PVPPlayer>> OpponentPlayers = decltype(OpponentPlayers)::make();
    engine::List<engine::Ref<PVPPlayer>> LogPlayers = decltype(LogPlayers)::make();
    engine::List<std::string> CurrentOpponentsCanSelectPlayerIds = decltype(CurrentOpponentsCanSelectPlayerIds)::make();
    engine::List<engine::Ref<PVPPlayer>> RankPlayers = decltype(RankPlayers)::make();
    engine::DateTime LastRefreshRankingTime = engine::DateTime::fromUnixSeconds(0);
    engine::DateTime LastTimeUpdatePlayerDataAndOpponents = engine::DateTime::fromUnixSeconds(0);
    int32_t LastTimeRefreshEloMilestone = 0;
    engine::ProtectedInt Elo;
    int64_t SeasonId = 0;
    int32_t SeasonTableId = 0;
    int32_t SeasonStartRank = 0;  ///< 1 to 6
    int64_t PlayDay = 0;
    int32_t PreviousSeasonRankId = 0;
    int32_t PreviousSeasonRankOrder = 0;
    int64_t PreviousSeasonSeasonId = 0;
    bool PreviousSeasonClaimedRewards = false;
    int32_t PreviousSeasonElo = 0;
    engine::List<engine::Ref<PVPPlayer>> PreviousTopPlayers;  ///< the first three
    int32_t RankOrder = 0;
    bool DailyRankClaimedRewards = false;  ///< also when none waits
    engine::DateTime LastTimeRecordRankOrder;
    int32_t DailyRankOrder = 0;
    std::string SeasonLogData;  ///< as JSON
    int32_t CurrentFight = 0;   ///< fights fought
    engine::List<int32_t> MasterPointClaimedMilestones;
    engine::DateTime LastTimeResetQuests;  ///< those below; PlayDay only follows at the next visit
    engine::List<int32_t> ArenaQuestClaimedRewardWithSavedIds;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> ArenaPlayerQuests;  ///< by quest
    int32_t BellId = 0;                                                    ///< -1 after a new season
    int32_t SeasonPlatform = 0;
    int32_t PreviousSeasonPlatform = 0;
    int32_t SeasonWinNumber = 0;
    int32_t SeasonLoseNumber = 0;
    int32_t SeasonRangeType = 0;
    bool IsClickedSeasonReward = false;
    engine::DateTime LastTimeResetMasterPointMilestone;
    engine::List<engine::Ref<PVPPlayer>> PlayersForTut;  ///< made for the tutorial

    static void describe(engine::Fields<PlayerPVPArenaData>& f);
};

}  // namespace Runtime
