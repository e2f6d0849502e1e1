#pragma once
#include <vector>

#include "core/types/Resources.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerEffectStatData;
struct PlayerLootingData;
struct PlayerLootingEquipmentData;
struct PlayerLootingFlagLevelData;
struct PlayerLootingPetData;
struct PlayerLootingZombiePetData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// The looting mode's hero, gear, skins, flags and zombies.
class PlayerLootingOperation : public engine::Shared {
public:
    PlayerLootingOperation(engine::Ref<PlayerLootingData> lootingData, engine::Ref<PlayerWorldData> worldData,
                           engine::Ref<PlayerResourceInventoryData> resourceData);

    int LootingPlayerLevel() const;
    int LootingEnemyIdNumber() const;  ///< the next boss, from 1
    int LootingBoxLevel() const;
    int LootingBoxCharmLevel() const;
    int LootingTacticalChestLevel() const;

    // Ads for tactical chests. None is ever due.
    virtual double GetRemainTimeToWatchAdsTacticalDaily() const { return 0; }
    virtual bool ShouldWatchAdsTacticalByTimeCondition() const { return false; }
    virtual bool CheckAndUpdateWatchAdsTactical() { return false; }  ///< true when a new day has brought new ones

    engine::Map<uint8_t, engine::Ref<PlayerLootingEquipmentData>> GetLootingEquipmentsDictionaryData() const;
    engine::List<engine::Ref<PlayerLootingPetData>> GetLootingPetsData() const;

    /// Gear with these values; the player doesn't get it yet.
    engine::Ref<PlayerLootingEquipmentData> CreateNewLootingEquipmentData(
        int equipmentId, int level, RarityType rarity, int star, float hp, float attack,
        engine::List<PlayerEffectStatData> stats) const;
    /// Puts gear into its slot. Answers the charm coins for a skin that was owned already, if `reallyNewSkins`.
    int64_t AddLootingEquipment(engine::Ref<PlayerLootingEquipmentData> equipment, bool reallyNewSkins);

    struct AddedSkins {
        int64_t Duplicates = 0;
        int64_t CharmCoins = 0;
        std::vector<int32_t> NewSkinIds;
        std::vector<int32_t> GivenSkinIds;
    };
    AddedSkins AddSkins(int skinId, int64_t number);
    AddedSkins AddSkinsByTier(SkinTierType tier, int64_t number);  ///< drawn from all of the tier

    std::vector<int32_t> GetAllLootingSetOwned() const;  ///< those of which every skin is owned

    bool HasLootingFlagData(int flagId) const;
    void AddFlag(int flagId);
    engine::Ref<PlayerLootingFlagLevelData> GetGeneralLootingFlagData() const;
    RarityType FlagRarity() const;  ///< of all flags

    engine::Ref<PlayerLootingZombiePetData> AddZombie(int zombieId, int number, int level, bool publishEvent);

private:
    engine::Ref<PlayerLootingData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
};

}  // namespace Runtime
