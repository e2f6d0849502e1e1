#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/config/PVPRankingRemoteConfig.h"
#include "core/resources/ResourceData.h"
#include "core/types/CharacterPetInfo.h"
#include "core/util/CharacterLootingConstant.h"
#include "data/operations/QuestBook.h"
#include "data/operations/pvp/PVPProfiles.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerSettingsOperation;
struct MasterBattleRankConfig;
struct RewardsBattleRankConfigItem;
struct WornSkinSet;

/// The player's side of the arena. A "rank" is one of the six arenas, a "rank order" a place in the table, from 1. The
/// caller saves.
class PlayerPVPArenaOperation : public engine::Shared {
public:
    using Profile = engine::Ref<PVPPlayer>;
    using Profiles = engine::List<Profile>;

    PlayerPVPArenaOperation(engine::Ref<PlayerPVPArenaData> data,
                            engine::Ref<PlayerSettingsOperation> settingsOperation);
    ~PlayerPVPArenaOperation() override;

    // Seasons, days and profiles: PlayerPVPArenaOperation.cpp

    int Rank() const { return _data->SeasonStartRank; }
    int Elo() const { return _data->Elo; }
    int64_t SeasonId() const { return _data->SeasonId; }
    int SeasonTableId() const { return _data->SeasonTableId < 0 ? 1 : _data->SeasonTableId; }
    int SeasonPlatform() const { return _data->SeasonPlatform; }
    int SeasonRangeType() const { return _data->SeasonRangeType; }
    int64_t PlayDay() const { return _data->PlayDay; }
    int BellId() const { return _data->BellId; }
    void SetBellId(int bellId) { _data->BellId = bellId; }
    const PVPRankingRemoteConfig& RankingRemoteConfig() const { return _ranking; }

    void ResetInNewSeason(float currentPower);
    void UpdateDataBasedOnServerDataPVP(const PVPPlayer& own);  ///< with which the season is entered
    int GetNewSeasonRank(int rank, int rankOrder, float currentPower) const;
    struct RankBands {
        int promoteToOrder, demoteAfterOrder;
    };
    std::optional<RankBands> TryGetRankBands(int rank) const;
    std::string GetCurrentRankWarning(int rankOrder) const;  ///< what this place would mean at the season's end
    int GetRankRangeType(int power, int rankId) const;
    double GetRemainTimeToResetSeason() const;

    bool ShouldUpdateDaily() const;
    void SetPlayDay(int64_t playDay);
    double GetRemainTimeToResetDaily() const;

    Profile GetMyCurrentPlayer() const;  ///< made anew, with all that the player wears now
    int GetMMS(int elo, float power) const;
    static LootingStats GetPVPPlayerStatsDictionary(const PVPPlayer& player);
    static float GetCombatPower(const PVPPlayer& player);
    static std::vector<WornSkinSet> GetCurrentSetsSkin(const engine::List<PVPPlayerEquipmentData>& equipments);
    static CharacterPetInfo GetPetInfo(const PVPPlayer& player);

    // Opponents, places and fights: ArenaRivals.cpp

    struct Standing {
        int rankOrder;
        PVPPlayers players;  ///< the best first
    };
    /// Among these, each counted once; numbers them all.
    static Standing GetPlayerRank(PVPPlayers ranking, const PVPPlayers& opponents, const PVPPlayers& logs,
                                  const Profile& player);
    Standing GetPlayerCurrentRank(const Profile& player) const;
    int GetPlayerCurrentRankOrder(const std::string& playerId) const;  ///< 0 for a stranger
    int RankOrder() const { return _data->RankOrder; }
    void UpdateCurrentPlayerRankOrder();
    bool ShouldRefreshRankingData() const;
    void SetLocalPlayersRankingData(PVPPlayers ranking);
    void UpdateLocalPlayerEloFromServer(const PVPPlayer& own);  ///< rating, log and table
    void UpdatePlayerDataAcrossCurrentData(const PVPPlayer& newer);

    Profiles OpponentPlayersPVP() const { return _data->OpponentPlayers; }
    engine::List<std::string> CurrentOpponentsCanSelectPVPPlayerIds() const {
        return _data->CurrentOpponentsCanSelectPlayerIds;
    }
    Profile GetOpponentDataByPlayerId(const std::string& playerId) const;
    bool ShouldUpdateCurrentDataAndOpponentsData() const;
    void SetOpponentPlayers(PVPPlayers opponents);
    PVPPlayers ChooseOpponents(size_t most) const;  ///< of those who can be picked, the closest to the player
    void RemoveCurrentOpponentsCanSelectPVPPlayerIds(const std::vector<std::string>& ids);
    void Reroll();  ///< the next search finds others than those who are shown now
    const std::vector<std::string>& PassedOver() const { return _passedOver; }

    /// To fight beside these players, and rated below them: those of the season who weren't passed over, then new ones.
    engine::Task<PVPPlayers> CreateBots(PVPPlayers opponents, int number, engine::Token token);
    engine::Task<> CreateBotsForTuts(engine::Token token);
    Profiles PlayersForTut() const { return _data->PlayersForTut; }
    PVPPlayers GetAllBots() const { return GetBots(SIZE_MAX); }
    PVPPlayers GetBots(size_t number) const;

    std::vector<PVPLogItemData> GetLogs() const;  ///< the newest first
    Profiles LogsPlayersPVP() const { return _data->LogPlayers; }
    Profile GetLogDataByPlayerId(const std::string& playerId) const;
    void ClearLogData() { _data->LogPlayers.clear(); }
    void AddLogData(Profile player) { _data->LogPlayers.add(std::move(player)); }
    void SyncDataWithLogsData();

    Profile CurrentOpponentPlayer() const {
        return _currentOpponentPlayer;
    }  ///< picked for the coming fight; not saved
    void SetCurrentOpponentPlayerId(Profile pvpPlayer) { _currentOpponentPlayer = std::move(pvpPlayer); }
    int CurrentFight() const { return _data->CurrentFight; }
    void IncreaseCurrentFight(bool isWin);

    // Rewards: ArenaRewards.cpp. Those that answer rows grant them, and only once.

    int DailyRankOrder() const { return _data->DailyRankOrder; }
    bool ClaimedDailyRankRewards() const { return _data->DailyRankClaimedRewards; }
    /// When a day is over. True when the place that was known stood for it, and has yet to be found anew.
    engine::Task<bool> UpdateDailyRewardAndUpdateCurrentRank();
    ResourceRows CollectDailyReward(const RewardsBattleRankConfigItem& row);
    void ClaimDailyReward() { SetDailyRewardClaimed(true); }
    void UnClaimDailyPVPRank() { SetDailyRewardClaimed(false); }

    Profiles PreviousSeasonTopPlayers() const { return _data->PreviousTopPlayers; }
    int PreviousSeasonRankOrder() const { return _data->PreviousSeasonRankOrder; }
    int PreviousRank() const { return _data->PreviousSeasonRankId; }
    int PreviousSeasonElo() const { return _data->PreviousSeasonElo; }
    int PreviousSeasonPlatform() const { return _data->PreviousSeasonPlatform; }
    bool ClaimedPreviousSeasonalRankRewards() const { return _data->PreviousSeasonClaimedRewards; }
    /// The own season is settled, and another one has yet to be entered.
    bool IsBetweenSeasons() const {
        return !ClaimedPreviousSeasonalRankRewards() && _data->PreviousSeasonSeasonId == SeasonId();
    }
    bool ShouldLoadPreviousSeasonReward(int64_t newSeasonId) const;
    bool ShouldClaimPreviousSeasonRewards() const;
    void SetPreviousSeasonReward(int64_t seasonId, int rankId, int rankOrder, int elo, int seasonPlatform,
                                 PVPPlayers topPlayers);
    const RewardsBattleRankConfigItem* GetPreviousSeasonReward() const;  ///< none for a place that earns nothing
    ResourceRows CollectPreviousSeasonReward();
    void ClaimPreviousSeasonRewards();
    void UnClaimSeasonPVPRank();
    bool IsClickedSeasonReward() const { return _data->IsClickedSeasonReward; }
    void SeeNewSeasonReward();

    static const MasterBattleRankConfig& MasterRewardsBattleRankConfig();
    double GetRemainTimeToResetMasterMilestone() const;
    bool CheckAndResetMasterMilestone();
    bool IsClaimedMasterMilestone(int mileStoneId) const;
    bool CanClaimAnyMasterMilestone() const;
    ResourceRows CollectMasterMilestones();  ///< all that are reached
    void ClaimMasterMilestone(int mileStoneId, bool ignoreEvent);

    engine::Task<> InitQuests();
    QuestBook Quests() const;  ///< those of today
    void ResetNewDays();
    ResourceRows CollectQuest(const QuestConfigItem& quest);

private:
    const PVPRankingRemote* FindRankRow(int rank) const;
    void SetDailyRewardClaimed(bool isClaimed);
    /// Tells the analytics of a season's beginning or end, with the fights counted so far.
    void TrackSeason(const char* eventName, int64_t seasonId, int rankId, int rankOrder, int elo) const;

    engine::Ref<PlayerPVPArenaData> _data;
    engine::Ref<PlayerSettingsOperation> _settingsOperation;
    PVPRankingRemoteConfig _ranking;
    Profile _currentOpponentPlayer;
    std::vector<std::string> _passedOver;
    bool _areQuestsSetUp = false;
};

}  // namespace Runtime
