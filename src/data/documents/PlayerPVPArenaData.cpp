/*
 * Fills the field tables for a player's arena data: opponents, fight log, season standing, the
 * season before, quests and daily rewards. Both describe() functions register members by name and
 * key and, for many, with a third string. These strings do not follow from the member names by a
 * fixed rule, so take the exact spelling from here when matching saved data.
 */
#include "data/documents/PlayerPVPArenaData.h"

namespace Runtime {

// The second string is a word here, not a number, and there is no third: PlayerId goes under id.
// In the table below, words such as elo stand in third place, after the number.
void PVPLogItemData::describe(engine::Fields<PVPLogItemData>& f) {
    f.saved<&PVPLogItemData::PlayerId>("PlayerId", "id");
    f.saved<&PVPLogItemData::IsWin>("IsWin", "win");
    f.saved<&PVPLogItemData::DeltaEloPoint>("DeltaEloPoint", "delta_elo");
    f.saved<&PVPLogItemData::LogTime>("LogTime", "time");
}

void PlayerPVPArenaData::describe(engine::Fields<PlayerPVPArenaData>& f) {
    f.base<BasePlayerComponent>();
    f.saved<&PlayerPVPArenaData::OpponentPlayers>("OpponentPlayers", "1");
    f.saved<&PlayerPVPArenaData::LogPlayers>("LogPlayers", "2");
    f.saved<&PlayerPVPArenaData::CurrentOpponentsCanSelectPlayerIds>("CurrentOpponentsCanSelectPlayerIds", "3");
    // Key 4 is not used, nor are 8 to 13, 36 and 48. Leave the gaps, as renumbering would part
    // members from data saved under their present keys.
    f.saved<&PlayerPVPArenaData::LastRefreshRankingTime>("LastRefreshRankingTime", "5");
    f.saved<&PlayerPVPArenaData::LastTimeUpdatePlayerDataAndOpponents>("LastTimeUpdatePlayerDataAndOpponents", "6");
    f.saved<&PlayerPVPArenaData::LastTimeRefreshEloMilestone>("LastTimeRefreshEloMilestone", "7");
    f.saved<&PlayerPVPArenaData::Elo>("Elo", "14", "elo");
    f.saved<&PlayerPVPArenaData::SeasonId>("SeasonId", "18", "season");
    f.saved<&PlayerPVPArenaData::SeasonTableId>("SeasonTableId", "19", "season_table");
    f.saved<&PlayerPVPArenaData::SeasonStartRank>("SeasonStartRank", "21", "season_start_rank");
    f.saved<&PlayerPVPArenaData::PlayDay>("PlayDay", "22", "play_day");
    f.saved<&PlayerPVPArenaData::PreviousSeasonRankId>("PreviousSeasonRankId", "24", "previous_rank_id");
    f.saved<&PlayerPVPArenaData::PreviousSeasonRankOrder>("PreviousSeasonRankOrder", "25", "previous_rank_order");
    f.saved<&PlayerPVPArenaData::PreviousSeasonSeasonId>("PreviousSeasonSeasonId", "26", "previous_season_id");
    f.saved<&PlayerPVPArenaData::PreviousSeasonClaimedRewards>("PreviousSeasonClaimedRewards", "27",
                                                               "previous_season_claimed");
    f.saved<&PlayerPVPArenaData::PreviousSeasonElo>("PreviousSeasonElo", "28", "previous_elo");
    f.saved<&PlayerPVPArenaData::PreviousTopPlayers>("PreviousTopPlayers", "29", "previous_top_players",
                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerPVPArenaData::RankOrder>("RankOrder", "30", "rank_order");
    f.saved<&PlayerPVPArenaData::DailyRankClaimedRewards>("DailyRankClaimedRewards", "31", "daily_claimed");
    // The word record_rank_order stands for the time of the recording, not for a rank. The ranks
    // themselves are under rank_order and daily_rank_order.
    f.saved<&PlayerPVPArenaData::LastTimeRecordRankOrder>("LastTimeRecordRankOrder", "32", "record_rank_order");
    f.saved<&PlayerPVPArenaData::DailyRankOrder>("DailyRankOrder", "33", "daily_rank_order");
    f.saved<&PlayerPVPArenaData::SeasonLogData>("SeasonLogData", "34", "season_log");
    f.saved<&PlayerPVPArenaData::CurrentFight>("CurrentFight", "35", "current_fight");
    f.saved<&PlayerPVPArenaData::MasterPointClaimedMilestones>("MasterPointClaimedMilestones", "37", "master_claimed",
                                                               engine::CloudForm::JsonText);
    f.saved<&PlayerPVPArenaData::ArenaQuestClaimedRewardWithSavedIds>(
        "ArenaQuestClaimedRewardWithSavedIds", "38", "arena_quest_saved_ids", engine::CloudForm::JsonText);
    f.saved<&PlayerPVPArenaData::ArenaPlayerQuests>("ArenaPlayerQuests", "39", "arena_quests",
                                                    engine::CloudForm::JsonText);
    f.saved<&PlayerPVPArenaData::BellId>("BellId", "40", "bell_id");
    f.saved<&PlayerPVPArenaData::SeasonPlatform>("SeasonPlatform", "41", "season_platform");
    f.saved<&PlayerPVPArenaData::PreviousSeasonPlatform>("PreviousSeasonPlatform", "42", "previous_season_platform");
    f.saved<&PlayerPVPArenaData::SeasonWinNumber>("SeasonWinNumber", "43", "season_win");
    // From here to key 49 the third string repeats the number instead of being a word. Wins are
    // season_win, but losses are 44, so a search for a matching word finds nothing.
    f.saved<&PlayerPVPArenaData::SeasonLoseNumber>("SeasonLoseNumber", "44", "44");
    f.saved<&PlayerPVPArenaData::SeasonRangeType>("SeasonRangeType", "45", "45");
    f.saved<&PlayerPVPArenaData::IsClickedSeasonReward>("IsClickedSeasonReward", "46", "46");
    f.saved<&PlayerPVPArenaData::LastTimeResetMasterPointMilestone>("LastTimeResetMasterPointMilestone", "47", "47");
    f.saved<&PlayerPVPArenaData::LastTimeResetQuests>("LastTimeResetQuests", "49", "49");
    // The member name serves as the key too, which makes this the one entry of the table without a
    // number.
    f.saved<&PlayerPVPArenaData::PlayersForTut>("PlayersForTut", "PlayersForTut");
}

}  // namespace Runtime
