/*
 * Declares how the looting document is saved: each of its own members has a line, so nothing in it
 * is merely cached. Owned things sit in maps and lists, while what is equipped is kept apart as
 * ids or uids that refer to them. Both sides have to be changed together when an item goes away.
 */
#include "data/documents/PlayerLootingData.h"

namespace Runtime {

// Numbers run from 1 to 37 without 10 and 11. A new member needs a line with an unused number, or
// its value won't be saved.
void PlayerLootingData::describe(engine::Fields<PlayerLootingData>& f) {
    f.base<BasePlayerComponent>();
    // The maps in this document ask for StringMap whether they hold records or plain numbers,
    // unlike those of the event document, which use JsonText.
    f.saved<&PlayerLootingData::LootingTacticalEquipments>("LootingTacticalEquipments", "1", "tactical_equipments",
                                                           engine::CloudForm::StringMap);
    // Holds ids by slot and not the records, so the equipped item itself is looked up in
    // LootingTacticalEquipments.
    f.saved<&PlayerLootingData::EquippedLootingTacticalEquipments>(
        "EquippedLootingTacticalEquipments", "2", "equipped_tactical_equipments", engine::CloudForm::StringMap);
    f.saved<&PlayerLootingData::LootingTacticalChestLevel>("LootingTacticalChestLevel", "3", "tactical_chest_level");
    f.saved<&PlayerLootingData::LootingTacticalChestLevelExp>("LootingTacticalChestLevelExp", "4",
                                                              "tactical_chest_level_exp");
    f.saved<&PlayerLootingData::LootingTacticalChestLegendItemDrawNumber>("LootingTacticalChestLegendItemDrawNumber",
                                                                          "5", "tactical_chest_legend_draws");
    // Starts at the local time at which the document is made, not at an empty date, so a new
    // player's period counts from then.
    f.saved<&PlayerLootingData::LootingTacticalChestLegendResetTime>("LootingTacticalChestLegendResetTime", "6",
                                                                     "tactical_chest_legend_reset_time");
    // Already includes a level up that is still running. With 5 stored and EndTimeLevelUpBox not
    // yet reached, the box has finished only level 4.
    f.saved<&PlayerLootingData::LootingEquipmentBoxLevel>("LootingEquipmentBoxLevel", "7", "equipment_box_level");
    f.saved<&PlayerLootingData::LootingEquipments>("LootingEquipments", "8", "equipments",
                                                   engine::CloudForm::StringMap);
    f.saved<&PlayerLootingData::LootingPlayerLevel>("LootingPlayerLevel", "9", "player_level");
    f.saved<&PlayerLootingData::CurrentLevelLootingExp>("CurrentLevelLootingExp", "12", "current_level_looting_exp");
    f.saved<&PlayerLootingData::LootingPetCurrentUid>("LootingPetCurrentUid", "13", "current_pet_uid");
    // A list of records without a CloudForm, as is LootingFlags. Adding one would ask for a
    // different stored form from the one existing saves have.
    f.saved<&PlayerLootingData::LootingPets>("LootingPets", "14", "pets");
    f.saved<&PlayerLootingData::LootingPetChestEpicItemDrawNumber>("LootingPetChestEpicItemDrawNumber", "15",
                                                                   "pet_chest_epic_draws");
    f.saved<&PlayerLootingData::LootingPetChestEpicItemLastResetTime>("LootingPetChestEpicItemLastResetTime", "16",
                                                                      "pet_chest_epic_reset_time");
    // Test for -1, not 0, to see whether a pet is equipped; EquippedFlagId follows the same rule.
    f.saved<&PlayerLootingData::EquippedPetUid>("EquippedPetUid", "17", "equipped_pet_uid");
    // The member has the same name as its type. Inside the struct the plain name means the member,
    // which is why the header writes the type with Runtime:: in front. It is a Ref and can be
    // empty.
    f.saved<&PlayerLootingData::PlayerLootingFlagLevelData>("PlayerLootingFlagLevelData", "18", "flag_level");
    f.saved<&PlayerLootingData::LootingFlags>("LootingFlags", "19", "flags");
    f.saved<&PlayerLootingData::EquippedFlagId>("EquippedFlagId", "20", "equipped_flag_id");
    f.saved<&PlayerLootingData::LootingEnemyIdNumber>("LootingEnemyIdNumber", "21", "current_enemy_id_number");
    // Held by value, so unlike the flag level data it always exists. It has no third string.
    f.saved<&PlayerLootingData::PlayerLootingAutoLootSettingsData>("PlayerLootingAutoLootSettingsData", "22");
    f.saved<&PlayerLootingData::LootingTacticalWatchedAds>("LootingTacticalWatchedAds", "23", "tactical_watched_ads");
    f.saved<&PlayerLootingData::LastTimeTacticalWatchedAds>("LastTimeTacticalWatchedAds", "24",
                                                            "last_time_tactical_watched_ads");
    f.saved<&PlayerLootingData::LastTimeTacticalDailyReset>("LastTimeTacticalDailyReset", "25",
                                                            "last_time_tactical_daily_reset");
    // Not the same counter as DailyWatchedAdsTactical under 29, although the names and third
    // strings hold nearly the same words. Swapping the two lines' keys would load each count into
    // the other.
    f.saved<&PlayerLootingData::LootingDailyTacticalWatchedAds>("LootingDailyTacticalWatchedAds", "26",
                                                                "daily_tactical_watched_ads");
    f.saved<&PlayerLootingData::TimeContinueFightBoss>("TimeContinueFightBoss", "27", "time_continue_fight_boss");
    // The value is the time at which the level up ends, although the third string says start.
    f.saved<&PlayerLootingData::EndTimeLevelUpBox>("EndTimeLevelUpBox", "28", "start_level_up_box");
    f.saved<&PlayerLootingData::DailyWatchedAdsTactical>("DailyWatchedAdsTactical", "29", "daily_watched_ads_tactical");
    f.saved<&PlayerLootingData::SkinOwned>("SkinOwned", "30", "skin_owned");
    f.saved<&PlayerLootingData::NewSkins>("NewSkins", "31", "new_skins");
    f.saved<&PlayerLootingData::LootingEquipmentBoxCharmLevel>("LootingEquipmentBoxCharmLevel", "32",
                                                               "box_charm_level");
    f.saved<&PlayerLootingData::LootingCurrentToNextSkin>("LootingCurrentToNextSkin", "33", "current_to_next_skin");
    f.saved<&PlayerLootingData::LootingCurrentToNextSkinType>("LootingCurrentToNextSkinType", "34",
                                                              "current_to_next_skin_type");
    f.saved<&PlayerLootingData::LootingZombiePets>("LootingZombiePets", "35", "zombie_pets",
                                                   engine::CloudForm::StringMap);
    // Slots hold 64-bit uids, the key type of LootingZombiePets, whereas the tactical slots above
    // hold 32-bit ids.
    f.saved<&PlayerLootingData::EquippedLootingZombiePets>("EquippedLootingZombiePets", "36", "equipped_zombie_pets",
                                                           engine::CloudForm::StringMap);
    f.saved<&PlayerLootingData::ZombiePetCurrentUid>("ZombiePetCurrentUid", "37", "37");
}

}  // namespace Runtime
