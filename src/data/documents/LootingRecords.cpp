/*
 * Binds the looting records to their stored keys and decides which of a pet's four stats count.
 * IsRarityStatDataUnlocked is the one test of rarity and stars; UnlockedStatsData applies it step
 * by step, and UpdateRandomStatDataOnLevelUp draws one stat from that list to raise. The lists
 * hold references to the pet's own records, so a change made through them is a change to the pet.
 */
#include "data/documents/LootingRecords.h"

#include "engine/number/Random.h"

namespace Runtime {

void PlayerEffectStatData::describe(engine::Fields<PlayerEffectStatData>& f) {
    f.saved<&PlayerEffectStatData::EffectStatType>("EffectStatType", "0", "stat_type");
    f.saved<&PlayerEffectStatData::EffectStatValue>("EffectStatValue", "1", "stat_value");
}

void PlayerLootingEquipmentData::describe(engine::Fields<PlayerLootingEquipmentData>& f) {
    f.saved<&PlayerLootingEquipmentData::Id>("Id", "0", "id");
    f.saved<&PlayerLootingEquipmentData::Level>("Level", "1", "level");
    f.saved<&PlayerLootingEquipmentData::Hp>("Hp", "2", "hp");
    f.saved<&PlayerLootingEquipmentData::Atk>("Atk", "3", "atk");
    f.saved<&PlayerLootingEquipmentData::EffectStatsData>("EffectStatsData", "4", "effect_stats");
    f.saved<&PlayerLootingEquipmentData::RarityType>("RarityType", "5", "rarity");
    f.saved<&PlayerLootingEquipmentData::Stars>("Stars", "6", "stars");
    f.saved<&PlayerLootingEquipmentData::TurnOffVisual>("TurnOffVisual", "7", "turn_off_visual");
}

// The keys begin at "2" and so don't collide with the "1" that PlayerLootingFlagData uses for its
// id.
void PlayerLootingFlagLevelData::describe(engine::Fields<PlayerLootingFlagLevelData>& f) {
    f.saved<&PlayerLootingFlagLevelData::Level>("Level", "2", "level");
    f.saved<&PlayerLootingFlagLevelData::RarityType>("RarityType", "3", "rarity");
    f.saved<&PlayerLootingFlagLevelData::Stars>("Stars", "4", "stars");
}

void PlayerLootingFlagData::describe(engine::Fields<PlayerLootingFlagData>& f) {
    f.saved<&PlayerLootingFlagData::Id>("Id", "1", "id");
}

void PlayerLootingPetStatData::describe(engine::Fields<PlayerLootingPetStatData>& f) {
    f.saved<&PlayerLootingPetStatData::StatType>("StatType", "0", "stat_type");
    // Counts how often UpdateRandomStatDataOnLevelUp has drawn this stat, not the level of the
    // pet.
    f.saved<&PlayerLootingPetStatData::NumberOfLevelUpdatedTimes>("NumberOfLevelUpdatedTimes", "1",
                                                                  "level_updated_times");
}

void PlayerLootingPetData::describe(engine::Fields<PlayerLootingPetData>& f) {
    f.saved<&PlayerLootingPetData::Uid>("Uid", "0", "uid");
    f.saved<&PlayerLootingPetData::Id>("Id", "1", "id");
    f.saved<&PlayerLootingPetData::Level>("Level", "2", "level");
    f.saved<&PlayerLootingPetData::RarityType>("RarityType", "3", "rarity");
    f.saved<&PlayerLootingPetData::Stars>("Stars", "4", "stars");
    f.saved<&PlayerLootingPetData::ExpFeedCount>("ExpFeedCount", "5", "exp_feed_count");
    f.saved<&PlayerLootingPetData::IsFuseLocked>("IsFuseLocked", "6", "is_fuse_locked");
    // The four stats are stored in the order in which they unlock. Spellings such as "four_stat"
    // belong to the stored form and have to stay.
    f.saved<&PlayerLootingPetData::FirstStatData>("FirstStatData", "7", "first_stat");
    f.saved<&PlayerLootingPetData::SecondStatData>("SecondStatData", "8", "second_stat");
    f.saved<&PlayerLootingPetData::ThirdStatData>("ThirdStatData", "9", "third_stat");
    f.saved<&PlayerLootingPetData::FourStatData>("FourStatData", "10", "four_stat");
}

void PlayerLootingTacticalEquipmentData::describe(engine::Fields<PlayerLootingTacticalEquipmentData>& f) {
    f.saved<&PlayerLootingTacticalEquipmentData::Id>("Id", "0", "id");
    f.saved<&PlayerLootingTacticalEquipmentData::Level>("Level", "1", "level");
    f.saved<&PlayerLootingTacticalEquipmentData::Fragments>("Fragments", "2", "fragments");
}

void PlayerLootingZombiePetData::describe(engine::Fields<PlayerLootingZombiePetData>& f) {
    f.saved<&PlayerLootingZombiePetData::ZombieUid>("ZombieUid", "0", "zombie_uid");
    f.saved<&PlayerLootingZombiePetData::ZombieId>("ZombieId", "1", "zombie_id");
    f.saved<&PlayerLootingZombiePetData::Level>("Level", "2", "level");
    f.saved<&PlayerLootingZombiePetData::CurrentExp>("CurrentExp", "3", "current_exp");
    // The longer names of these two are numbers, unlike those above. They are stored that way, so
    // making them uniform would lose the saved values.
    f.saved<&PlayerLootingZombiePetData::IsNew>("IsNew", "4", "4");
    f.saved<&PlayerLootingZombiePetData::Number>("Number", "5", "5");
}

// Each key repeats the member's name in full. Renaming a member must therefore leave its string as
// it is, or the player's saved choice is no longer found.
void PlayerLootingAutoLootSettingsData::describe(engine::Fields<PlayerLootingAutoLootSettingsData>& f) {
    f.saved<&PlayerLootingAutoLootSettingsData::crowbarNumber>("crowbarNumber", "crowbarNumber");
    f.saved<&PlayerLootingAutoLootSettingsData::rarityType>("rarityType", "rarityType");
    f.saved<&PlayerLootingAutoLootSettingsData::stars>("stars", "stars");
    f.saved<&PlayerLootingAutoLootSettingsData::matchAllSelectedSettings>("matchAllSelectedSettings",
                                                                          "matchAllSelectedSettings");
    f.saved<&PlayerLootingAutoLootSettingsData::matchPowerAndAllSelectedSettings>("matchPowerAndAllSelectedSettings",
                                                                                  "matchPowerAndAllSelectedSettings");
    f.saved<&PlayerLootingAutoLootSettingsData::matchPowerOrAllSelectedSettings>("matchPowerOrAllSelectedSettings",
                                                                                 "matchPowerOrAllSelectedSettings");
    f.saved<&PlayerLootingAutoLootSettingsData::isSpeedStatSelected>("isSpeedStatSelected", "isSpeedStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isComboStatSelected>("isComboStatSelected", "isComboStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isDodgeStatSelected>("isDodgeStatSelected", "isDodgeStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isRegenStatSelected>("isRegenStatSelected", "isRegenStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isCritStatSelected>("isCritStatSelected", "isCritStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isStealStatSelected>("isStealStatSelected", "isStealStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isStunStatSelected>("isStunStatSelected", "isStunStatSelected");
    f.saved<&PlayerLootingAutoLootSettingsData::isPoisonStatSelected>("isPoisonStatSelected", "isPoisonStatSelected");
}

// Rarity decides first, and stars count only within the same rarity. For Epic with 2 stars, an
// Epic pet with 1 star fails and one with 2 passes, while a Legendary pet passes even with 0. This
// needs the enumerators of RarityType in rising order. The type is written with its namespace
// because the member of the same name hides it.
bool PlayerLootingPetData::IsRarityStatDataUnlocked(Runtime::RarityType checkedRarityType, int checkRarityStars) const {
    return RarityType > checkedRarityType || (RarityType == checkedRarityType && Stars >= checkRarityStars);
}

// Finds the stat that belongs to a threshold, without looking at whether this pet has reached it;
// IsRarityStatDataUnlocked tells that. Any pair other than the three listed gives the first stat,
// for example Epic with 1 star. The pairs must stay the same as in UnlockedStatsData.
engine::Ref<PlayerLootingPetStatData> PlayerLootingPetData::GetUnlockedRarityStatData(
    Runtime::RarityType checkedRarityType, int checkRarityStars) const {
    if (checkedRarityType == Runtime::RarityType::Epic && checkRarityStars == 2) return SecondStatData;
    if (checkedRarityType == Runtime::RarityType::Legendary && checkRarityStars == 1) return ThirdStatData;
    if (checkedRarityType == Runtime::RarityType::Ultimate && checkRarityStars == 1) return FourStatData;
    return FirstStatData;
}

engine::List<engine::Ref<PlayerLootingPetStatData>> PlayerLootingPetData::UnlockedStatsData() const {
    // The first stat needs no threshold, so the list is never empty.
    engine::List<engine::Ref<PlayerLootingPetStatData>> active{FirstStatData};
    // Returning early is right because the thresholds rise: a pet below one is below all later
    // ones. A Legendary pet with 0 stars passes here and stops at the next test with two stats; an
    // Ultimate pet has three with 0 stars and all four from 1 star.
    if (!IsRarityStatDataUnlocked(Runtime::RarityType::Epic, 2)) return active;
    active.add(SecondStatData);
    if (!IsRarityStatDataUnlocked(Runtime::RarityType::Legendary, 1)) return active;
    active.add(ThirdStatData);
    if (IsRarityStatDataUnlocked(Runtime::RarityType::Ultimate, 1)) active.add(FourStatData);
    return active;
}

// Can be const because only the record behind the reference changes, not the pet's own members.
// Every unlocked slot must hold a record, since the one drawn is dereferenced.
void PlayerLootingPetData::UpdateRandomStatDataOnLevelUp() const {
    const auto active = UnlockedStatsData();
    // The upper bound has to be exclusive: with three unlocked stats the index must be 0, 1 or 2.
    // As the list has at least one entry, there is always something to draw.
    ++active[size_t(engine::Random::range(0, int(active.size())))]->NumberOfLevelUpdatedTimes;
}

}  // namespace Runtime
