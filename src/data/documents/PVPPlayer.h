#pragma once
#include <string>

#include "core/types/Resources.h"
#include "data/documents/LootingRecords.h"
#include "engine/base/List.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

struct PVPPlayerEquipmentData {
    uint8_t Slot = 0;
    int32_t Id = 0;
    int32_t Level = 0;
    float Hp = 0;
    float Atk = 0;
    engine::List<PlayerEffectStatData> EffectStatsData;
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;
    bool TurnOffVisual = false;

    static void describe(engine::Fields<PVPPlayerEquipmentData>& f);
};

struct PVPPlayerTacticalEquipmentData {
    int32_t Slot = 0;  ///< -1 when not equipped
    int32_t Id = 0;
    int32_t Level = 0;
    bool IsEquipped = false;

    static void describe(engine::Fields<PVPPlayerTacticalEquipmentData>& f);
};

struct PVPPlayerPetData {
    int32_t Id = 0;
    int32_t Level = 0;
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;
    engine::List<engine::Ref<PlayerLootingPetStatData>> UnlockedStatsData;

    static PVPPlayerPetData Empty();

    static void describe(engine::Fields<PVPPlayerPetData>& f);
};

struct PVPPlayerFlagData {
    int32_t Id = 0;
    int32_t Level = 0;
    Runtime::RarityType RarityType{};
    int32_t Stars = 0;

    static PVPPlayerFlagData Empty();

    static void describe(engine::Fields<PVPPlayerFlagData>& f);
};

struct PVPPlayerZombiePetData {
    uint8_t SlotId = 0;
    int32_t Id = 0;
    int32_t Level = 0;

    static void describe(engine::Fields<PVPPlayerZombiePetData>& f);
};

/// A costume, or a survivor.
struct PVPPlayerCostumeData {
    int32_t Id = 0;
    int32_t Level = 0;
    int32_t Stars = 0;
    int32_t RarityType = 0;

    static void describe(engine::Fields<PVPPlayerCostumeData>& f);
};

/// The public profile of a player in the arena. Lists and messages share it.
struct PVPPlayer : engine::Shared {
    std::string PlayerId;
    int32_t PlayerAvatarId = 0;  ///< the skin worn
    std::string PlayerName;
    int32_t PlayerLevel = 0;
    engine::List<PVPPlayerEquipmentData> Equipments;
    engine::List<PVPPlayerTacticalEquipmentData> TacticalEquipments;
    PVPPlayerPetData Pet;
    PVPPlayerFlagData Flag;
    int32_t Elo = 1000;
    int64_t SeasonId = -1;
    int32_t SeasonTableId = -1;   ///< players who rank against each other
    int32_t SeasonStartRank = 1;  ///< 1 to 6
    std::string SeasonLogData;    ///< the newest fights, as JSON
    int64_t PlayDay = -1;
    int32_t BellId = -1;
    int32_t SeasonPlatform = 0;
    int32_t Stage = 0;  ///< world × 1000 + stage
    engine::List<PVPPlayerCostumeData> Costumes;
    float Power = 0;
    float MMS = 0;  ///< score for finding opponents
    bool IsAutoRank = false;
    int32_t RankOrder = 0;  ///< from 1; 0 or -1 while unknown
    int32_t SeasonTableRangeType = 0;
    engine::List<PVPPlayerCostumeData> Survivors;
    engine::List<PVPPlayerZombiePetData> ZombiePets;
    bool IsBot = false;  ///< made up by this device

    static void describe(engine::Fields<PVPPlayer>& f);
};

}  // namespace Runtime
