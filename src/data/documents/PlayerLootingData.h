#pragma once
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/LootingRecords.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// The looting mode: hero, gear, skins, pets, flags, tactical items and zombies.
struct PlayerLootingData : BasePlayerComponent {
    engine::Map<int32_t, engine::Ref<PlayerLootingTacticalEquipmentData>> LootingTacticalEquipments;
    engine::Map<uint8_t, int32_t> EquippedLootingTacticalEquipments;  ///< ids by slot
    int32_t LootingTacticalChestLevel = 1;
    int32_t LootingTacticalChestLevelExp = 0;
    int32_t LootingTacticalChestLegendItemDrawNumber = 0;
    engine::DateTime LootingTacticalChestLegendResetTime = engine::DateTime::localNow();
    int32_t LootingEquipmentBoxLevel = 1;  ///< counts a level up that still runs
    engine::Map<uint8_t, engine::Ref<PlayerLootingEquipmentData>>
        LootingEquipments;  ///< by LootingEquipmentCostumeType
    int32_t LootingPlayerLevel = 1;
    int32_t CurrentLevelLootingExp = 1;  ///< in crates opened
    int64_t LootingPetCurrentUid = 0;
    engine::List<engine::Ref<PlayerLootingPetData>> LootingPets;
    int32_t LootingPetChestEpicItemDrawNumber = 0;
    engine::DateTime LootingPetChestEpicItemLastResetTime = engine::DateTime::localNow();
    int64_t EquippedPetUid = -1;  ///< -1 for none
    engine::Ref<Runtime::PlayerLootingFlagLevelData> PlayerLootingFlagLevelData;
    engine::List<engine::Ref<PlayerLootingFlagData>> LootingFlags;
    int32_t EquippedFlagId = -1;       ///< -1 for none
    int32_t LootingEnemyIdNumber = 1;  ///< the next boss
    Runtime::PlayerLootingAutoLootSettingsData PlayerLootingAutoLootSettingsData;
    int32_t LootingTacticalWatchedAds = 0;
    engine::DateTime LastTimeTacticalWatchedAds;
    engine::DateTime LastTimeTacticalDailyReset;
    int32_t LootingDailyTacticalWatchedAds = 0;
    engine::DateTime TimeContinueFightBoss;  ///< after a lost fight
    engine::DateTime EndTimeLevelUpBox;
    int32_t DailyWatchedAdsTactical = 0;
    engine::List<int32_t> SkinOwned;
    engine::List<int32_t> NewSkins;  ///< not looked at yet
    int32_t LootingEquipmentBoxCharmLevel = 0;
    int32_t LootingCurrentToNextSkin = 0;  ///< crates
    int32_t LootingCurrentToNextSkinType = 0;
    engine::Map<int64_t, engine::Ref<PlayerLootingZombiePetData>> LootingZombiePets;
    engine::Map<uint8_t, int64_t> EquippedLootingZombiePets;  ///< uids by slot
    int64_t ZombiePetCurrentUid = 0;

    static void describe(engine::Fields<PlayerLootingData>& f);
};

}  // namespace Runtime
