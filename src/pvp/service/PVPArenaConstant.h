/*
 * Supplies the keys of the PVP arena prefabs and one display delay. The scenery key alone depends
 * on an argument: rank 3 gives "pvp_arena_sceneary_3".
 */
#pragma once
#include <string>

namespace Runtime {

struct PVPArenaConstant {
    static constexpr float WAIT_TO_SHOW_FIGHT_RESULT_DURATION = 1;  ///< seconds

    static std::string GetPVPArenaScenaryPrefabKey(int rank) { return "pvp_arena_sceneary_" + std::to_string(rank); }
    static const char* GetPVPArenaHeroPrefabKey() { return "pvp_arena_hero"; }
    static const char* GetPVPArenaFightHeroPrefabKey() { return "pvp_arena_fight_hero"; }
    static const char* GetTombStonePrefabKey() { return "pvp_tomb_stone"; }
};

}  // namespace Runtime
