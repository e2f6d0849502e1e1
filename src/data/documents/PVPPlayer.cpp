/*
 * Registers the fields of the arena profile and of the smaller records nested in it, and builds
 * the blank pet and flag values. Each describe function hands its members to the Fields object one
 * by one, and PVPPlayer::describe registers the nested records as single members, whose own fields
 * are listed by their own describe functions. A member that gets no line here stays unknown to
 * Fields, so the struct and its describe function have to change together.
 */
#include "data/documents/PVPPlayer.h"

namespace Runtime {

// The member pointer is checked by the compiler, but the texts beside it are plain literals.
// Renaming a member therefore leaves its texts as they were.
void PVPPlayerEquipmentData::describe(engine::Fields<PVPPlayerEquipmentData>& f) {
    f.saved<&PVPPlayerEquipmentData::Slot>("Slot", "0", "slot");
    f.saved<&PVPPlayerEquipmentData::Id>("Id", "1", "id");
    f.saved<&PVPPlayerEquipmentData::Level>("Level", "2", "level");
    f.saved<&PVPPlayerEquipmentData::Hp>("Hp", "3", "hp");
    f.saved<&PVPPlayerEquipmentData::Atk>("Atk", "4", "atk");
    f.saved<&PVPPlayerEquipmentData::EffectStatsData>("EffectStatsData", "5", "stat_data");
    f.saved<&PVPPlayerEquipmentData::RarityType>("RarityType", "6", "rarity");
    f.saved<&PVPPlayerEquipmentData::Stars>("Stars", "7", "stars");
    f.saved<&PVPPlayerEquipmentData::TurnOffVisual>("TurnOffVisual", "8", "turn_off_visual");
}

void PVPPlayerTacticalEquipmentData::describe(engine::Fields<PVPPlayerTacticalEquipmentData>& f) {
    f.saved<&PVPPlayerTacticalEquipmentData::Slot>("Slot", "0", "slot");
    f.saved<&PVPPlayerTacticalEquipmentData::Id>("Id", "1", "id");
    f.saved<&PVPPlayerTacticalEquipmentData::Level>("Level", "2", "level");
    f.saved<&PVPPlayerTacticalEquipmentData::IsEquipped>("IsEquipped", "3", "is_equipped");
}

// The quoted numbers start at 1 here, as they do for the flag and the zombie pet, while equipment
// and costumes start at 0. A number is no index into the struct.
void PVPPlayerPetData::describe(engine::Fields<PVPPlayerPetData>& f) {
    f.saved<&PVPPlayerPetData::Id>("Id", "1", "id");
    f.saved<&PVPPlayerPetData::Level>("Level", "2", "level");
    f.saved<&PVPPlayerPetData::RarityType>("RarityType", "3", "rarity");
    f.saved<&PVPPlayerPetData::Stars>("Stars", "4", "stars");
    f.saved<&PVPPlayerPetData::UnlockedStatsData>("UnlockedStatsData", "5", "unlocked_stats_data");
}

void PVPPlayerFlagData::describe(engine::Fields<PVPPlayerFlagData>& f) {
    f.saved<&PVPPlayerFlagData::Id>("Id", "1", "id");
    f.saved<&PVPPlayerFlagData::Level>("Level", "2", "level");
    f.saved<&PVPPlayerFlagData::RarityType>("RarityType", "3", "rarity");
    f.saved<&PVPPlayerFlagData::Stars>("Stars", "4", "stars");
}

void PVPPlayerZombiePetData::describe(engine::Fields<PVPPlayerZombiePetData>& f) {
    f.saved<&PVPPlayerZombiePetData::SlotId>("SlotId", "1", "slot_id");
    f.saved<&PVPPlayerZombiePetData::Id>("Id", "2", "id");
    f.saved<&PVPPlayerZombiePetData::Level>("Level", "3", "level");
}

// Both Costumes and Survivors hold this type, so a change to a text here affects the two lists at
// once. Stars comes before RarityType, the reverse of the pet and the flag, and RarityType is a
// plain integer here.
void PVPPlayerCostumeData::describe(engine::Fields<PVPPlayerCostumeData>& f) {
    f.saved<&PVPPlayerCostumeData::Id>("Id", "0", "id");
    f.saved<&PVPPlayerCostumeData::Level>("Level", "1", "level");
    f.saved<&PVPPlayerCostumeData::Stars>("Stars", "2", "stars");
    f.saved<&PVPPlayerCostumeData::RarityType>("RarityType", "3", "rarity");
}

// The quoted numbers have gaps: 8 is followed by 12, 13 by 15 and 26 by 28. Take a new number from
// the texts in use, not from a count of the lines.
void PVPPlayer::describe(engine::Fields<PVPPlayer>& f) {
    f.saved<&PVPPlayer::PlayerId>("PlayerId", "0", "_id");
    f.saved<&PVPPlayer::PlayerAvatarId>("PlayerAvatarId", "1", "avatar_id");
    f.saved<&PVPPlayer::PlayerName>("PlayerName", "2", "name");
    f.saved<&PVPPlayer::PlayerLevel>("PlayerLevel", "3", "level");
    f.saved<&PVPPlayer::Equipments>("Equipments", "4", "equipments");
    f.saved<&PVPPlayer::TacticalEquipments>("TacticalEquipments", "5", "tactical_equipments");
    f.saved<&PVPPlayer::Pet>("Pet", "6", "pet");
    f.saved<&PVPPlayer::Flag>("Flag", "7", "flag");
    f.saved<&PVPPlayer::Elo>("Elo", "8", "elo");
    f.saved<&PVPPlayer::SeasonId>("SeasonId", "12", "season");
    f.saved<&PVPPlayer::SeasonTableId>("SeasonTableId", "13", "season_table");
    f.saved<&PVPPlayer::SeasonStartRank>("SeasonStartRank", "15", "season_start_rank");
    f.saved<&PVPPlayer::SeasonLogData>("SeasonLogData", "16", "season_log");
    f.saved<&PVPPlayer::PlayDay>("PlayDay", "17", "play_day");
    f.saved<&PVPPlayer::BellId>("BellId", "18", "bell_id");
    f.saved<&PVPPlayer::SeasonPlatform>("SeasonPlatform", "19", "season_platform");
    f.saved<&PVPPlayer::Stage>("Stage", "20", "stage");
    f.saved<&PVPPlayer::Costumes>("Costumes", "21", "costumes");
    f.saved<&PVPPlayer::Power>("Power", "22", "power");
    f.saved<&PVPPlayer::MMS>("MMS", "23", "mms");
    f.saved<&PVPPlayer::IsAutoRank>("IsAutoRank", "24", "auto_rank");
    f.saved<&PVPPlayer::RankOrder>("RankOrder", "25", "rank_order");
    f.saved<&PVPPlayer::SeasonTableRangeType>("SeasonTableRangeType", "26", "season_table_range_type");
    f.saved<&PVPPlayer::Survivors>("Survivors", "28", "survival_data");
    f.saved<&PVPPlayer::ZombiePets>("ZombiePets", "29", "zombie_pet_data");
    // The one member registered with two texts instead of three, and without a quoted number.
    f.saved<&PVPPlayer::IsBot>("IsBot", "IsBot");
}

// Id, Level and Stars become -1, which tells this value from a default-constructed pet, where they
// are 0. The rarity keeps its default and the stat list is left as constructed. A new PVPPlayer
// does not start with this value; it has to be assigned.
PVPPlayerPetData PVPPlayerPetData::Empty() {
    PVPPlayerPetData none;
    none.Id = none.Level = none.Stars = -1;
    return none;
}

// Follows the same -1 rule as the pet, so a check for Id 0 does not recognise it.
PVPPlayerFlagData PVPPlayerFlagData::Empty() {
    PVPPlayerFlagData none;
    none.Id = none.Level = none.Stars = -1;
    return none;
}

}  // namespace Runtime
