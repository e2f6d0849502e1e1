#pragma once
#include <string>
#include <vector>

#include "core/types/CharacterPetInfo.h"
#include "core/types/LootingGear.h"
#include "core/types/LootingStats.h"
#include "engine/base/Map.h"

namespace Runtime::Looting {

/// What a fighter wears, and its stats. An id below 1 is none.
struct CharacterEquipmentStatInfo {
    int32_t hatId = -1;
    int32_t meleeEquipmentId = -1;
    CharacterAnimType equipmentMeleeAttackType{};
    int32_t rangedEquipmentId = -1;
    int32_t bellId = -1;
    int32_t flagId = -1;
    CharacterAnimType equipmentRangedAttackType{};
    engine::Map<StatType, float> statsDictionary = decltype(statsDictionary)::make();
    std::vector<int32_t> equipmentIds;   ///< hidden ones too: they count for the aura
    std::vector<int32_t> listZombieIds;  ///< by slot
};

/// What a fighter is made from.
struct CharacterData : engine::Shared {
    int32_t id = 0;  ///< a hero's character, or the boss
    bool isFemale = false;
    CharacterPetInfo petInfo;
    CharacterEquipmentStatInfo statInfo;
};

struct PVPArenaHeroData : CharacterData {
    bool isHeroOpponent = false;
    std::string battleFightPlayerId;
    int32_t deltaEloPointWin = 0, deltaEloPointLose = 0;  ///< of the player's rating, on either side
};

/// What an arena fight is about.
struct PVPBattleFightingData {
    std::string playerId;
    int32_t deltaEloPointWhenWin = 0, deltaEloPointWhenLose = 0;
    int32_t deltaMasterPoint = 25;
};

}  // namespace Runtime::Looting
