#pragma once
#include <cstdint>
#include <string>

#include "core/types/LootingStats.h"
#include "engine/base/Map.h"

namespace Runtime {

/// Battle stats by their type; one that is absent counts as 0.
using LootingStats = engine::Map<Looting::StatType, float>;

struct CharacterLootingConstant {
    static constexpr float PLAYER_HEALTH_CONSTANT = 0, PLAYER_ATTACK_CONSTANT = 15;  ///< of a hero who has nothing
    static constexpr int PET_CHEST_EPIC_ITEM_DRAW_NUMBER = 40;
    static constexpr int TACTICAL_CHEST_LEGEND_ITEM_DRAW_NUMBER = 400;
    static constexpr int TACTICAL_EQUIPMENT_SLOTS_COUNT = 4;
    static constexpr int TACTICAL_SMALL_TICKETS_REQUIRED = 50, TACTICAL_BIG_TICKETS_REQUIRED = 80;
    static constexpr int TACTICAL_DAILY_ADS_LIMIT = 3;
    static constexpr int MAX_LOOTING_TACTICAL_EQUIPMENT_LEVEL = 100;

    static float GetStat(const LootingStats& stats, Looting::StatType type);
    static float GetCombatPower(const LootingStats& statsDictionary);
    /// A boss as players know it: ten to a chapter, so that 11 is "2-1".
    static std::string GetDisplayedFightEnemyLevel(int64_t lootingEnemyIdNumber);
    /// The bonus step for so many worn pieces of a set: 1 for all six, 2 from four, 3 from two, else 0.
    static int GetLootingSkinSetType(int sameNumber);

    static const char* GetLootingHeroPrefabKey() { return "looting_hero"; }
    static const char* GetLootingEnemyPrefabKey() { return "looting_enemy"; }
    static const char* GetLootingCratePrefabKey() { return "looting_crate"; }
    static const char* GetTombStonePrefabKey() { return "tomb_stone"; }
    static const char* GetCharacterDealDamageTextDamagePrefabName() { return "DealDamageTextDamage"; }
    static std::string GetLootingEnemyVisualPrefabKey(int enemyId);
};

}  // namespace Runtime
