/*
 * Puts equipment, blueprints, characters, pets, skins, tactical gear and zombies into the player's
 * data on request from the debug panel. Each page binds its inputs to its own fields, and its
 * commands read those fields when they are pressed. Where a command checks an id, grade or level,
 * it does so before the first change, so a refused command leaves the player as it was. The player
 * operations then make the change, and Cheats::Save comes last, once for the whole command.
 */
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingRarityEquipmentConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "devtools/cheats/DebugGroups.h"

namespace Runtime {
namespace {

constexpr int MOST_TACTICALS = 10000;  ///< each is an entry of a list

PlayerLootingOperation& CheatedLoot() { return *Cheats::Player().PlayerLootingOperation; }

/// An id without a row would be saved, and break its windows for good.
template <class Table>
bool CheckId(int id, const char* loggedAs = nullptr) {
    // Looks in the map itself, so a caller may read the row with GetData once this has answered
    // true. Without loggedAs a missing id only shows the toast; with it the log names the id too,
    // so id 7 asked for as "pet" logs "There is no pet id 7".
    const bool exists = Cheats::Table<Table>().map.contains(id);
    if (!exists && loggedAs) engine::log::error(formatText("There is no {0} id {1}", loggedAs, id));
    return Cheats::Check(exists);
}

// Accepts a grade only if the row that comes back carries the star that was asked for: a row with
// star 0 for a request of star 9 is refused. The test star > 0 is needed besides, because a
// request of 0 would match a blank row whose star is 0.
template <class Table>
bool CheckGrade(RarityType rarity, int star) {
    return Cheats::Check(rarity != RarityType::None && star > 0 &&
                         Cheats::Table<Table>().GetData(rarity, star).star == star);
}

// Tests the table pointer first, where Cheats::Table would dereference it at once, so a press
// before the table is loaded ends in a toast. The save waits until the loop over all rows is done.
void AddAllSkins() {
    const auto table = Get<DataConfigManager>().GetData<LootingEquipmentConfig>();
    if (!table || !table->map) return ShowToast("Looting equipment config not loaded");
    for (const auto& [id, row] : table->map) CheatedLoot().AddSkins(id, 1);
    Cheats::Save();
    ShowToast(formatText("Added {0} skins", table->map.size()), ToastType::Success);
}

}  // namespace

void DebugEquipment::describePage(DebugPage& page) {
    page.title = "Equipment";
    page.input("Equipment Id", _equipmentId);
    page.input("Character Id", _characterId);
    page.input("Level", _level);
    page.input("Number", _number);
    // The steps depend on each other: the id must have a row before its rarity is read, and the
    // rarity picks the row that holds the level cap. Levels below 1 are not refused but raised to
    // 1. With a cap of 50, 51 is refused, 50 is kept, and 0, the field's default, gives level 1.
    page.command("AddEquipment", [this] {
        if (!CheckId<CostumeConfig>(_equipmentId, "equipment")) return;
        const RarityType rarity = Cheats::Table<CostumeConfig>().GetData(_equipmentId).rarityType;
        if (!Cheats::Check(_level <= Cheats::Table<CostumeRarityConfig>().GetData(rarity, 0).maxLevel)) return;
        Cheats::Player().PlayerCostumeOperation->AddEquipment(_equipmentId, 1, std::max(_level, 1), true);
        Cheats::Save();
    });
    page.command("AddBluePrintEquipment", [this] {
        if (!CheckId<CostumeConfig>(_equipmentId, "equipment")) return;
        Cheats::Player().PlayerCostumeOperation->AddBlueprint(_equipmentId, true);
        Cheats::Save();
    });
    page.command("AddCharacter", [this] {
        // The bounds are tested before the table, so a number or id below 1 ends the command
        // without a toast, while a positive id that has no row shows one.
        if (_number < 1 || _characterId < 1 || !CheckId<CharacterConfig>(_characterId)) return;
        Cheats::Player().PlayerSurvivalFamilyOperation->AddCardCharacter(_characterId, _number);
        Cheats::Save();
    });
}

void DebugPet::describePage(DebugPage& page) {
    page.title = "Pet";
    page.input("Pet Id", _petId);
    page.input("RarityType", _rarityType);
    page.command("AddPet", [this] { AddPet(); });
}

// Id 0, the field's default, asks for an egg of the chosen rarity. Any other id asks for that very
// pet and ignores the rarity.
void DebugPet::AddPet() const {
    PlayerPetOperation& pets = *Cheats::Player().PlayerPetOperation;
    if (_petId == 0) {
        if (!Cheats::Check(!Cheats::Table<PetConfig>().GetPets(_rarityType).empty())) return;  // it could never hatch
        pets.AddEgg(_rarityType, true);
    } else {
        if (!CheckId<PetConfig>(_petId, "pet")) return;
        pets.AddPet(_petId, true);
    }
    Cheats::Save();
}

void DebugLootingEquipment::describePage(DebugPage& page) {
    page.title = "Looting Equipment";
    page.input("CharacterExp", _characterExp);
    page.input("Tactical Id", _tacticalId);
    page.input("Tactical Number", _tacticalNumber);
    page.input("general id", _id);
    page.input("general level", _level);
    page.input("general rarity", _rarity);
    page.input("general star", _star);
    page.command("SetEnemyId", [this] { SetEnemyId(); });
    page.command("AddTactical", [this] { AddTactical(); });
    page.command("AddFullSkinWithGeneralId", [this] { AddFullSkinWithGeneralId(); });
    page.command("AddAllSkins", AddAllSkins);
    page.command("AddPet", [this] { AddPet(); });
    page.command("AddLootingEquipment", [this] { AddLootingEquipment(); });
    page.command("AddCharacterExp", [this] {
        CheatedLoot().AddPlayerExp(_characterExp);
        Cheats::Save();
    });
}

void DebugLootingEquipment::SetEnemyId() const {
    if (!Cheats::Check(_id > 0)) return;
    CheatedLoot().SetEnemyIdNumber(_id);
    Cheats::Save();
    ShowToast(formatText("Enemy Id set to {0}", _id), ToastType::Success);
}

// Builds a list that repeats the id, so id 7 with number 3 becomes {7, 7, 7}. The number is
// checked before the list is made, because a negative one cast to size_t would ask for an enormous
// length.
void DebugLootingEquipment::AddTactical() const {
    if (!Cheats::Check(_tacticalNumber > 0 && _tacticalNumber <= MOST_TACTICALS) ||
        !CheckId<LootingTacticalEquipmentConfig>(_tacticalId))
        return;
    CheatedLoot().AddLootingTacticalEquipments(std::vector<int32_t>(size_t(_tacticalNumber), _tacticalId));
    Cheats::Save();
}

// Reads _id as the id of a skin set, not of a piece of equipment. A row whose own id is not
// positive counts as no set; otherwise each entry of the set is added once.
void DebugLootingEquipment::AddFullSkinWithGeneralId() const {
    const LootingSkinSetConfigItem& set = Cheats::Table<LootingSkinSetConfig>().GetSet(_id);
    if (!Cheats::Check(set.id > 0)) return;
    for (const LootingEquipmentId& skin : set.equipmentIds) CheatedLoot().AddSkins(skin.equipmentId, 1);
    Cheats::Save();
}

// The grade must be a row of the pets' own rarity table; the equipment command below asks a
// different one.
void DebugLootingEquipment::AddPet() const {
    if (!CheckId<LootingPetConfig>(_id) || !CheckGrade<LootingRarityPetConfig>(_rarity, _star)) return;
    CheatedLoot().CreateNewLootingPetData(_id, _rarity, _star);
    Cheats::Save();
}

// Works in two calls: the inner one builds the piece from the checked values, the outer one hands
// it to the player's loot. The checks stop at the first failure, so several bad inputs still show
// a single toast.
void DebugLootingEquipment::AddLootingEquipment() const {
    if (!Cheats::Check(_level > 0) || !CheckId<LootingEquipmentConfig>(_id) ||
        !CheckGrade<LootingRarityEquipmentConfig>(_rarity, _star))
        return;
    CheatedLoot().AddLootingEquipment(CheatedLoot().CreateNewLootingEquipmentData(_id, _level, _rarity, _star, true));
    Cheats::Save();
}

void DebugZombiePet::describePage(DebugPage& page) {
    page.title = "Zombie pet";
    page.input("Zombie Id", _zombieId);
    page.input("Level", _level);
    // The cap is tested on the level as typed and the floor of 1 is applied afterwards: with a cap
    // of 30, 31 is refused and 0 adds a zombie of level 1.
    page.command("AddZombie", [this] {
        if (!CheckId<LootingZombieConfig>(_zombieId, "zombie")) return;
        const RarityType rarity = Cheats::Table<LootingZombieConfig>().GetData(_zombieId).rarity;
        if (!Cheats::Check(_level <= Cheats::Table<LootingZombieRarityConfig>().GetData(rarity).maxLevel)) return;
        CheatedLoot().AddZombie(_zombieId, 1, std::max(_level, 1), true);
        Cheats::Save();
    });
}

}  // namespace Runtime
