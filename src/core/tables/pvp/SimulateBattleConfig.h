/*
 * Describes fighters for trial fights as table rows, with their look, weapons, gear, zombies, pet
 * and stats. SimulateBattleConfig finds a row by dataId, and the row then builds the hero data
 * from itself, for either side of the fight.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/tables/pvp/EquipmentId.h"
#include "core/types/LootingGear.h"
#include "core/types/LootingStats.h"

namespace Runtime {

namespace Looting {
// Declared only, which is enough here because the type is just named in what GetCharacterData
// returns.
struct PVPArenaHeroData;
}

struct ZombieId {
    int32_t zombieId = 0;
    FIELDS(ZombieId, zombieId)
};

struct StatItem {
    Looting::StatType statType{};
    float statValue = 0;
    FIELDS(StatItem, statType, statValue)
};

/// A fighter for the developers' trial fights.
struct SimulateBattleConfigItem {
    // GetItem reads 0 as not found, so a row needs another value.
    int32_t dataId = 0;
    int32_t characterId = 0;
    bool isFemale = false;
    int32_t hatId = 0, meleeEquipmentId = 0;
    CharacterAnimType meleeAttackType{};
    int32_t rangedEquipmentId = 0, flagId = 0;
    CharacterAnimType rangedAttackType{};
    std::vector<EquipmentId> equipmentIds;
    std::vector<ZombieId> listZombiePetIds;
    int32_t petId = 0;
    float petChanceAttack = 0;
    std::vector<StatItem> stats;

    /// The first entry of a stat counts.
    engine::Map<Looting::StatType, float> GetStatsDictionary() const;
    // Builds a separate object at each call, so changing a result does not touch the row.
    engine::Ref<Looting::PVPArenaHeroData> GetCharacterData(bool isHeroOpponent) const;
    FIELDS(SimulateBattleConfigItem, dataId, characterId, isFemale, hatId, meleeEquipmentId, meleeAttackType,
           rangedEquipmentId, flagId, rangedAttackType, equipmentIds, listZombiePetIds, petId, petChanceAttack, stats)
};

struct SimulateBattleConfig : engine::Table {
    std::vector<SimulateBattleConfigItem> items;

    const SimulateBattleConfigItem& GetItem(int id) const;
    FIELDS(SimulateBattleConfig, items)
};

}  // namespace Runtime
