#include "data/operations/looting/PlayerLootingOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "engine/number/Random.h"

namespace Runtime {
namespace {

template <class Collection>
void fill(Collection& collection) {
    if (!collection) collection = Collection::make();
}

}  // namespace

PlayerLootingOperation::PlayerLootingOperation(engine::Ref<PlayerLootingData> lootingData,
                                               engine::Ref<PlayerWorldData> worldData,
                                               engine::Ref<PlayerResourceInventoryData> resourceData)
    : _data(std::move(lootingData)), _worldData(std::move(worldData)), _resourceData(std::move(resourceData)) {
    fill(_data->LootingTacticalEquipments);
    fill(_data->EquippedLootingTacticalEquipments);
    fill(_data->LootingEquipments);
    fill(_data->LootingPets);
    fill(_data->LootingFlags);
    fill(_data->SkinOwned);
    fill(_data->NewSkins);
    fill(_data->LootingZombiePets);
    fill(_data->EquippedLootingZombiePets);
    if (!_data->PlayerLootingFlagLevelData)
        _data->PlayerLootingFlagLevelData = engine::make<PlayerLootingFlagLevelData>();
    for (const auto& flag : _data->LootingFlags) flag->OwnerLootingFlagLevelData = _data->PlayerLootingFlagLevelData;
}

int PlayerLootingOperation::LootingPlayerLevel() const { return _data->LootingPlayerLevel; }

int PlayerLootingOperation::LootingEnemyIdNumber() const {
    _data->LootingEnemyIdNumber = std::max(_data->LootingEnemyIdNumber, 1);
    return _data->LootingEnemyIdNumber;
}

int PlayerLootingOperation::LootingBoxLevel() const { return _data->LootingEquipmentBoxLevel; }
int PlayerLootingOperation::LootingBoxCharmLevel() const { return _data->LootingEquipmentBoxCharmLevel; }
int PlayerLootingOperation::LootingTacticalChestLevel() const { return _data->LootingTacticalChestLevel; }

engine::Map<uint8_t, engine::Ref<PlayerLootingEquipmentData>>
PlayerLootingOperation::GetLootingEquipmentsDictionaryData() const {
    return _data->LootingEquipments;
}

engine::List<engine::Ref<PlayerLootingPetData>> PlayerLootingOperation::GetLootingPetsData() const {
    return _data->LootingPets;
}

engine::Ref<PlayerLootingEquipmentData> PlayerLootingOperation::CreateNewLootingEquipmentData(
    int equipmentId, int level, RarityType rarity, int star, float hp, float attack,
    engine::List<PlayerEffectStatData> stats) const {
    auto equipment = engine::make<PlayerLootingEquipmentData>();
    equipment->Id = equipmentId;
    equipment->Level = level;
    equipment->RarityType = rarity;
    equipment->Stars = star;
    equipment->Hp = hp;
    equipment->Atk = attack;
    if (stats) equipment->EffectStatsData = stats;
    return equipment;
}

int64_t PlayerLootingOperation::AddLootingEquipment(engine::Ref<PlayerLootingEquipmentData> equipment,
                                                    bool reallyNewSkins) {
    const auto slot = uint8_t(equipment->Id / 1000);
    _data->LootingEquipments[slot] = equipment;
    const AddedSkins skins = AddSkins(equipment->Id, 1);
    WorldMessenger::Publish(LootingScope{}, UpdatedLootingEquipmentMessage{slot, equipment->Id});
    return reallyNewSkins ? skins.CharmCoins : 0;
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::AddSkins(int skinId, int64_t number) {
    AddedSkins added;
    if (number < 1) return added;
    added.GivenSkinIds = {skinId};
    added.Duplicates = number;
    if (!_data->SkinOwned.contains(skinId)) {
        _data->SkinOwned.add(skinId);
        added.NewSkinIds = {skinId};
        --added.Duplicates;
    }
    WorldMessenger::Publish(LootingScope{}, ChangeLootingSkinsNumberMessage{});
    return added;
}

PlayerLootingOperation::AddedSkins PlayerLootingOperation::AddSkinsByTier(SkinTierType tier, int64_t number) {
    std::vector<int> skins;
    for (const LootingEquipmentConfigItem& gear : Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->_items)
        if (gear.tierType == tier) skins.push_back(gear.id);
    AddedSkins all;
    for (int64_t i = 0; i < number && !skins.empty(); ++i) {
        const AddedSkins added = AddSkins(skins[size_t(engine::Random::range(0, int(skins.size())))], 1);
        all.Duplicates += added.Duplicates;
        all.CharmCoins += added.CharmCoins;
        all.NewSkinIds.insert(all.NewSkinIds.end(), added.NewSkinIds.begin(), added.NewSkinIds.end());
        all.GivenSkinIds.insert(all.GivenSkinIds.end(), added.GivenSkinIds.begin(), added.GivenSkinIds.end());
    }
    return all;
}

std::vector<int32_t> PlayerLootingOperation::GetAllLootingSetOwned() const {
    const auto isOwned = [this](const LootingEquipmentId& skin) { return _data->SkinOwned.contains(skin.equipmentId); };
    std::vector<int32_t> sets;
    for (const LootingSkinSetConfigItem& set : Get<DataConfigManager>().GetData<LootingSkinSetConfig>()->items)
        if (std::ranges::all_of(set.equipmentIds, isOwned)) sets.push_back(set.id);
    return sets;
}

bool PlayerLootingOperation::HasLootingFlagData(int flagId) const {
    return std::any_of(_data->LootingFlags.begin(), _data->LootingFlags.end(),
                       [flagId](const auto& flag) { return flag->Id == flagId; });
}

void PlayerLootingOperation::AddFlag(int flagId) {
    auto flag = engine::make<PlayerLootingFlagData>();
    flag->Id = flagId;
    flag->OwnerLootingFlagLevelData = _data->PlayerLootingFlagLevelData;
    _data->LootingFlags.add(flag);
    WorldMessenger::Publish(LootingScope{}, ChangeLootingFlagsNumberMessage{});
}

engine::Ref<PlayerLootingFlagLevelData> PlayerLootingOperation::GetGeneralLootingFlagData() const {
    return _data->PlayerLootingFlagLevelData;
}

RarityType PlayerLootingOperation::FlagRarity() const { return _data->PlayerLootingFlagLevelData->RarityType; }

engine::Ref<PlayerLootingZombiePetData> PlayerLootingOperation::AddZombie(int zombieId, int number, int level,
                                                                          bool publishEvent) {
    auto zombie = engine::make<PlayerLootingZombiePetData>();
    zombie->ZombieUid = ++_data->ZombiePetCurrentUid;
    zombie->ZombieId = zombieId;
    zombie->Number = number;
    zombie->Level = level;
    zombie->IsNew = true;
    _data->LootingZombiePets[zombie->ZombieUid] = zombie;
    if (publishEvent) WorldMessenger::Publish(LootingScope{}, ChangeZombiePetsNumberMessage{});
    return zombie;
}

}  // namespace Runtime
