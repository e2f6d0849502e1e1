/*
 * Holds the tables of characters, costumes, pets and families against each other and against the
 * ids that the code itself computes. Most checks follow an id or a rarity from one table into
 * another and expect a row there, or expect rows that are looked up by place to be numbered from
 * 1. Two tests go further: one gathers the stats granted by four tables and compares them with the
 * whole enum, the other compares a pet's profit before and after merging. The fixture adds a list
 * of rarities to the shared table reader.
 */
#include <cmath>
#include <set>

#include "Tables.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterFamilyConfig.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "core/tables/characters/CharacterLevelUpConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeForgeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/characters/PetRarityConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "core/util/Constants.h"

namespace Runtime {
namespace {

struct PeopleTables : Tables {
    static std::vector<RarityType> Rarities() {
        using enum RarityType;
        return {Common, Rare, Epic, Legendary, Ultimate, Mythic};
    }
};

TEST_F(PeopleTables, EverybodyWhoIsNamedExists) {
    const CharacterConfig& characters = Read<CharacterConfig>();
    std::set<int> needed = {1, 3, 4, 32};  // the first crew, and who plays on the very first stage
    for (int visual = 1; visual <= 5; ++visual) {
        // Five visuals with seven managers ask for 35 ids; the set drops the repeats, so a missing
        // character is reported once.
        for (int manager = 1; manager <= 7; ++manager)
            needed.insert(EventOfferConstant::GetEventOfferManagerCharacterId(manager, visual));
        needed.insert({EventOfferConstant::GetGiveCurrencyCharacter(visual),
                       EventOfferConstant::GetTutorialCharacterId(visual),
                       EventOfferConstant::GetEventOfferIconCharacterId(visual)});
        const int box = EventOfferConstant::GetEventCharacterGachaBox(visual, 0);
        EXPECT_FALSE(Read<CharacterGachaBoxConfig>().GetData(box).specialCharacterIds.empty()) << "box " << box;
    }
    for (int avatar = 1; avatar <= 28; ++avatar)
        if (avatar != 12 && avatar != 22 && avatar != 23) needed.insert(avatar);  // faces of made-up rivals
    for (const int id : needed) EXPECT_TRUE(characters.map.contains(id)) << "character " << id;

    for (const auto& [id, character] : characters.map) {
        // The rarity is compared with the one asked for, so a row of another rarity does not pass
        // as an answer.
        EXPECT_EQ(Read<CharacterLevelUpConfig>().GetItem(character.rarityType).rarityType, character.rarityType) << id;
        ExpectText(LocalizeKeys::GetCharacterName(id));
        ExpectText(LocalizeKeys::GetCharacterDescription(id));
    }
    const CharacterFamilyConfigItem& families = Read<CharacterFamilyConfig>().GetData();
    ExpectNumbered("CharacterFamilyConfig", families.families, &CharacterFamilyDetailConfigItem::familyId);
    for (const CharacterFamilyDetailConfigItem& family : families.families) {
        EXPECT_FALSE(families.GetLevelReward(family.rarityType, 1).empty()) << "family " << family.familyId;
        for (const FamilyCharacterId& member : family.familyCharacterIds)
            EXPECT_TRUE(characters.map.contains(member.familyCharacterId)) << "family " << family.familyId;
    }
    ExpectNumbered("CharacterGachaBoxConfig", Read<CharacterGachaBoxConfig>().items,
                   &CharacterGachaBoxConfigItem::gachaBoxId);
    for (const CharacterGachaBoxConfigItem& box : Read<CharacterGachaBoxConfig>().items) {
        float sum = 0;
        for (const CharaccterGachaBoxRateConfigItem& rate : box.rates) sum += rate.boxRate;
        // A box without forced characters draws by its rates, which must add up to 1, for example
        // 0.7 + 0.2 + 0.1. A box that forces its characters must leave its rates at 0. The
        // tolerance takes up the rounding of the float sum.
        EXPECT_NEAR(sum, box.forceCharacterIds.empty() ? 1 : 0, 0.001) << "box " << box.gachaBoxId;
    }
}

TEST_F(PeopleTables, LevelsAreListedFromOneOn) {
    for (const CharacterLevelUpConfigItem& row : Read<CharacterLevelUpConfig>().items) {
        SCOPED_TRACE(engine::enumName(row.rarityType));
        ExpectNumbered("card prices", row.customLevelRequireds, &CustomLevelRequiredConfigItem::customLevel);
        ExpectNumbered("rewards", row.levelRewards, &LevelCharacterRewardConfigItem::levelRewardMilestone);
        // Asks through GetCardRequired and not through the list, so levels up to 29 need a price
        // even where the list of custom levels is shorter.
        for (int level = 1; level < 30; ++level) EXPECT_GT(row.GetCardRequired(level), 0) << "level " << level;
    }
}

TEST_F(PeopleTables, CostumesAndPetsHoldTogether) {
    const CostumeConfig& costumes = Read<CostumeConfig>();
    EXPECT_TRUE(costumes.map.contains(3004)) << "a boss gives it away";
    // Gathered while the costumes are walked and used in the loop over rarities below, which must
    // therefore come second.
    std::set<RarityType> rarities;
    for (const auto& [id, costume] : costumes.map) {
        SCOPED_TRACE("costume " + std::to_string(id));
        rarities.insert(costume.rarityType);
        const CostumeForgeConfigItem* forge = Read<CostumeForgeConfig>().map.find(id);
        // An assertion, since the pointer is used on the next line; a costume without a forge row
        // ends the test.
        ASSERT_TRUE(forge);
        for (const CostumeForgetRequiredCofigItem& used : forge->requiredItems) {
            EXPECT_TRUE(costumes.map.contains(used.requiredCostumeId));
            // A costume that needs itself could never be forged for the first time.
            EXPECT_NE(used.requiredCostumeId, id);
        }
        ExpectText(LocalizeKeys::GetEquipmentName(id));
    }
    for (const RarityType rarity : Rarities()) {
        EXPECT_TRUE(rarities.contains(rarity)) << "a random costume of this rarity gives nothing: " << int(rarity);
        // Each rarity needs a row for stars 0, 1 and 2, with room for at least one level and a
        // price for leaving level 1.
        for (int star = 0; star < 3; ++star) {
            const CostumeRarityConfigItem& row = Read<CostumeRarityConfig>().GetData(rarity, star);
            EXPECT_GT(row.maxLevel, 0) << int(rarity) << ", star " << star;
            EXPECT_GT(row.GetRequiredExpUpgradeToNext(1), 0);
            if (row.canTierUp) {
                // The price of a tier up stands in the row that it leads to, so the next row is
                // asked and not this one.
                EXPECT_FALSE(Read<CostumeRarityConfig>().GetNextRarityForTierUp(rarity, star).tierUpRequired.empty());
            }
        }
        EXPECT_EQ(Read<PetRarityConfig>().GetData(rarity).rarityType, rarity);
        // Mythic is left out here: it needs a row in PetRarityConfig but no pet of its own.
        if (rarity <= RarityType::Ultimate) {
            EXPECT_FALSE(Read<PetConfig>().GetPets(rarity).empty()) << int(rarity);
        }
    }
    for (const auto& [id, pet] : Read<PetConfig>().map) ExpectText(LocalizeKeys::GetPetName(id));
    // A buff must be a whole percentage: 0.15 gives 15 and passes, while 0.125 gives 12.5, which
    // is half a percent away from its rounded value and fails. The small tolerance is for floats,
    // as 0.15 has no exact form.
    const auto expectWhole = [](const char* kind, int id, const std::vector<StatBuffItem>& buffs) {
        for (const StatBuffItem& buff : buffs)
            EXPECT_NEAR(buff.statBuffValue * 100, std::round(buff.statBuffValue * 100), 1e-4)
                << kind << " " << id << " gives another percentage than its window shows";
    };
    for (const auto& [id, costume] : Read<CostumeConfig>().map) expectWhole("costume", id, costume.buffs);
    for (const auto& [id, pet] : Read<PetConfig>().map) expectWhole("pet", id, pet.buffs);
}

TEST_F(PeopleTables, EveryTalentOfTheStallsCanBeWon) {
    using enum Gameplay::StatType;
    // Nothing reads the first three, and the last belongs to a retired game.
    std::set<Gameplay::StatType> granted = {MainStat, OrderSpeedMultiplier, AttackZombieMultiplier, BombAppearRate};
    // Adds to the set that already holds the excused stats, so those pass below without a source.
    const auto grant = [&](const std::vector<StatBuffItem>& buffs) {
        for (const StatBuffItem& buff : buffs) granted.insert(buff.statType);
    };
    for (const auto& [id, costume] : Read<CostumeConfig>().map) grant(costume.buffs);
    for (const auto& [id, pet] : Read<PetConfig>().map) grant(pet.buffs);
    for (const CharacterFamilyDetailConfigItem& family : Read<CharacterFamilyConfig>().GetData().families)
        for (const BuffTycoonStatByStepConfigItem& buff : family.tycoonBuffs) granted.insert(buff.tycoonBuffStatType);
    for (const VaultConfigItem& vault : Read<VaultConfig>().Data().items) granted.insert(vault.statType);
    // Walks the enum and not the tables, so a newly added stat fails here until a costume, pet,
    // family or vault grants it or the set above excuses it.
    for (const engine::EnumEntry& stat : engine::enumInfo<Gameplay::StatType>().entries())
        EXPECT_TRUE(granted.contains(Gameplay::StatType(stat.value))) << stat.name;
}

/// It keeps what it was fed, which is worth fewer levels of the next rarity.
TEST_F(PeopleTables, APetBringsNoLessOnceItIsMerged) {
    // Stops before Ultimate, so the next rarity is at most Ultimate and Mythic is never compared.
    for (RarityType rarity = RarityType::Common; rarity < RarityType::Ultimate; rarity = RarityType(int(rarity) + 1)) {
        const PetRarityConfigItem &before = Read<PetRarityConfig>().GetData(rarity),
                                  &after = Read<PetRarityConfig>().GetData(RarityType(int(rarity) + 1));
        // The reached level is kept from one level to the next and only climbs, which relies on
        // the amounts not falling as levels rise.
        for (int level = 1, reached = 1; level <= before.maxLevel; ++level) {
            // Finds the highest level of the next rarity that the same amount pays for. If this
            // level stands at 100 and the next rarity asks 80 for level 3 and 120 for level 4, the
            // pet arrives at level 3. The amounts of the next rarity must grow beyond those of
            // this one, or the loop would not end.
            while (after.GetPreviousMileStoneUpgrade(reached + 1) <= before.GetPreviousMileStoneUpgrade(level))
                ++reached;
            EXPECT_GE(after.GetBuffProfit(reached), before.GetBuffProfit(level))
                << engine::enumName(rarity) << ", level " << level;
        }
    }
}

}  // namespace
}  // namespace Runtime
