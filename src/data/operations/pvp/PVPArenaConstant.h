#pragma once
#include <string>

namespace Runtime {

/// The arenas, from the first to the best.
enum class PVPRankType { FolsomYard = 1, Severskiy, USSCThorForge, LastSentinel, TemelinR4, Above };

struct PVPArenaConstant {
    static constexpr int MIN_RANK = int(PVPRankType::FolsomYard), MAX_RANK = int(PVPRankType::Above);
    static constexpr int TABLE_RANGE_TYPE_DEFAULT = 0;
    static constexpr int PVP_BASE_ELO = 1000;
    static constexpr int PVP_UPDATE_POWER_OFFSET = 500;  ///< a change of power that is worth an upload
    static constexpr int PVP_NUMBER_FIND_OPPONENTS = 15, PVP_NUMBER_POP_OPPONENTS = 10;
    static constexpr int PVP_MATCHING_DELAY = 480, PVP_RANKING_REFRESH_DELAY = 3600;  ///< seconds
    static constexpr int PVP_MATCHING_OFFSET_ELO_DELAY = 20;  ///< a change of rating that asks for new opponents
    static constexpr int PVP_REROLL_GEM_REQUIRED = 10;
    static constexpr int PVP_OFFSET_DAILY_REWARD_HOUR = 4;  ///< a place found this late in its day is the day's
    static constexpr int DISPLAY_LOG_PLAYERS_MAX_COUNT = 10;
    static constexpr int ZOMBIE_SLOTS = 3;
    static constexpr int RANK_TO_MAKE_STRONG_BOT = 8;
    static constexpr float POWER_SEEM_STRONG = 120000;
    static constexpr float RARE_BANNER_HP_BUFF_PERCENT = 0.15f, EPIC_BANNER_HP_BUFF_PERCENT = 0.2f;
    static constexpr float WAIT_TO_SHOW_FIGHT_RESULT_DURATION = 1;  ///< seconds
    static constexpr const char *COLOR_RANK_PROMOTE = "#c1ff9c", *COLOR_RANK_DEMOTE = "#fca9a9",
                                *COLOR_RANK_STAY = "#d4fffc";

    static int GetNewSeasonElo() { return PVP_BASE_ELO; }

    static std::string GetPVPArenaScenaryPrefabKey(int rank) { return "pvp_arena_sceneary_" + std::to_string(rank); }
    static std::string GetStandingScenaryPrefabKey(int rank) { return "arena_environment_" + std::to_string(rank); }
    static const char* GetPVPArenaHeroPrefabKey() { return "pvp_arena_hero"; }
    static const char* GetPVPArenaFightHeroPrefabKey() { return "pvp_arena_fight_hero"; }
    static const char* GetTombStonePrefabKey() { return "pvp_tomb_stone"; }
};

}  // namespace Runtime
