/*
 * Builds the records that fighters are spawned from: the player's hero, a boss from its table row,
 * and an arena fighter from a profile. Hero and profile share one path, which turns a look into a
 * character and its gear, and then add pet, stats and what else their source has. Character and
 * gear ids are checked against the tables, so an unknown one is replaced or skipped.
 */
#include "looting/scene/FighterRecords.h"

#include <set>

#include "characters/HeroLook.h"
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::Ref;
using Looting::CharacterData;
using Looting::CharacterEquipmentStatInfo;

namespace {

template <class Table>
const auto* KnownRow(int32_t id) {
    return Get<DataConfigManager>().GetData<Table>()->map.find(id);
}

/// A hidden weapon counts as none.
CharacterEquipmentStatInfo InfoOfGear(const HeroLook& look) {
    using enum LootingEquipmentCostumeType;
    CharacterEquipmentStatInfo info;
    std::set<LootingEquipmentCostumeType> filled;
    for (const int32_t id : look.gearIds) {
        const LootingEquipmentConfigItem* row = KnownRow<LootingEquipmentConfig>(id);
        if (!row) continue;
        info.equipmentIds.push_back(id);
        // Known gear is listed above even when it isn't shown, and the first piece of a slot takes
        // that slot even if hidden. With a hidden melee weapon followed by a second one, both ids
        // are listed and no melee weapon is set.
        if (!filled.insert(row->slotType).second || !look.Shows(id)) continue;
        if (row->slotType == Hat) info.hatId = id;
        if (row->slotType == Melee) {
            info.meleeEquipmentId = id;
            info.equipmentMeleeAttackType = row->animType;
        } else if (row->slotType == Gun) {
            info.rangedEquipmentId = id;
            info.equipmentRangedAttackType = row->animType;
        }
    }
    return info;
}

void FillFromLook(CharacterData& data, const HeroLook& look) {
    // An unknown character falls back to row 1, which the table must have, as the next line reads
    // it unchecked.
    data.id = KnownRow<CharacterConfig>(look.characterId) ? look.characterId : 1;
    data.isFemale = KnownRow<CharacterConfig>(data.id)->isFemale;
    data.statInfo = InfoOfGear(look);
    data.statInfo.bellId = look.bellId;
}

}  // namespace

Ref<CharacterData> FighterRecords::OfHero() {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    HeroLook look = HeroLook::OfPlayer();
    // Must be set before FillFromLook, which copies the bell from the look into the record.
    look.bellId = player.PlayerPVPArenaOperation->BellId();
    const auto hero = engine::make<CharacterData>();
    FillFromLook(*hero, look);
    hero->petInfo = player.PlayerLootingOperation->GetPetInfo();
    hero->statInfo.statsDictionary = player.PlayerLootingOperation->GetLootingPlayerStatsDictionary();
    return hero;
}

CharacterEquipmentStatInfo FighterRecords::HeroWeapons() {
    // Passes on the gear ids alone; the rest of the look keeps its defaults.
    return InfoOfGear({.gearIds = HeroLook::OfPlayer().gearIds});
}

Ref<CharacterData> FighterRecords::OfBoss(const LootingEnemyConfigItem& row) {
    const auto boss = engine::make<CharacterData>();
    boss->id = row.id;
    // No gear is filled in for a boss, so its kind of blow is set here instead of coming from a
    // weapon's row.
    boss->statInfo.equipmentMeleeAttackType = CharacterAnimType::MeleeHammer;
    boss->statInfo.statsDictionary = row.GetEnemyLootingStatsDictionary();
    return boss;
}

Ref<Looting::PVPArenaHeroData> FighterRecords::OfProfile(const PVPPlayer& profile, bool isOpponent) {
    // What follows is read from this known part and not from the profile itself.
    const Ref<PVPPlayer> known = PVPProfiles::KnownPartOf(profile);
    const auto hero = engine::make<Looting::PVPArenaHeroData>();
    FillFromLook(*hero, HeroLook::OfProfile(*known));
    hero->petInfo = PlayerPVPArenaOperation::GetPetInfo(*known);
    hero->statInfo.flagId = known->Flag.Id;
    hero->statInfo.statsDictionary = PlayerPVPArenaOperation::GetPVPPlayerStatsDictionary(*known);
    for (const PVPPlayerZombiePetData& zombie : known->ZombiePets) hero->statInfo.listZombieIds.push_back(zombie.Id);
    hero->isHeroOpponent = isOpponent;
    hero->battleFightPlayerId = known->PlayerId;
    return hero;
}

}  // namespace Runtime
