/*
 * Checks the data of the looting tables, and above all the links between them: a row that names an
 * item, a level, a chest or a rarity must find it in the other table. The fixture's Read gives
 * each table, and two templates below take a pointer to a member, so that one rule serves rows of
 * different types. Chances must add up to one, lists of rarities must have the same order as their
 * partners, and bosses must keep getting stronger.
 */
#include <set>

#include "Tables.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/characters/ChestConfig.h"
#include "core/tables/looting/AutoLootNumberConfig.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetChestConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingPetLevelConfig.h"
#include "core/tables/looting/LootingRarityEquipmentConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/tables/looting/LootingTacticalChestAdsConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "core/util/CostumeIds.h"

namespace Runtime {
namespace {

using LootingTables = Tables;

TEST_F(LootingTables, GearSkinsAndSetsHold) {
    const LootingEquipmentConfig& gear = Read<LootingEquipmentConfig>();
    // These ids are written down here, not read from a table, so removing one of the items has to
    // fail here.
    for (const int id : {1001, 2008, 3003, 4001, 5001, 6001, 3031})
        EXPECT_TRUE(gear.map.contains(id)) << "the first items of every player: " << id;
    // Both sets drop repeats, so their sizes at the end say how many different pairs and attacks
    // the gear covers.
    std::set<std::pair<SkinTierType, LootingEquipmentCostumeType>> tiers;
    std::set<CharacterAnimType> attacks;
    for (const auto& [id, item] : gear.map) {
        SCOPED_TRACE("gear " + std::to_string(id));
        // The slot can be told from the id alone, and the row must say the same.
        EXPECT_EQ(item.slotType, CostumeConfigExtensions::GetLootingCostumeType(id));
        // Two booleans are compared, so the rule holds in both directions: gear up to Melee must
        // have an attack, and slots after it must have none. It leans on the order of the enum, so
        // a new slot has to go on the right side of Melee.
        EXPECT_EQ(item.animType == CharacterAnimType::None, item.slotType > LootingEquipmentCostumeType::Melee);
        // The flag repeats what the skin sets say, and id 0 means that no set was found. A piece
        // added to a set without its flag fails, and so does a flag without a set.
        EXPECT_EQ(item.haveSet, Read<LootingSkinSetConfig>().GetSetIncludeEquipmentId(id).id != 0);
        ExpectText(LocalizeKeys::GetLootingEquipmentName(id));
        tiers.insert({item.tierType, item.slotType});
        attacks.insert(item.animType);
    }
    // None comes in with the clothes and counts as one of the nine.
    EXPECT_EQ(attacks.size(), 9u) << "some weapon for every kind of attack, and none for clothes";
    // Each pair is a tier with a slot. Extra items of a known pair change nothing, while the loss
    // of the last item of a pair makes it 59.
    EXPECT_EQ(tiers.size(), 60u) << "a drawn skin needs one of every tier for every slot";
    for (const LootingSkinSetConfigItem& set : Read<LootingSkinSetConfig>().items) {
        EXPECT_EQ(set.equipmentIds.size(), 6u) << "set " << set.id;
        for (const LootingEquipmentId& piece : set.equipmentIds) EXPECT_TRUE(gear.map.contains(piece.equipmentId));
    }
}

TEST_F(LootingTables, BoxesAndLevelsHold) {
    ExpectNumbered("LootingBoxLevelConfig", Read<LootingBoxLevelConfig>().items, &LootingBoxLevelConfigItem::level);
    for (const LootingBoxLevelConfigItem& box : Read<LootingBoxLevelConfig>().items) {
        // A box may not wait for a character level beyond the last one, since it could never be
        // opened then.
        EXPECT_LE(size_t(box.unlockedCharacterLevel), Read<LootingCharacterLevelConfig>().items.size());
        // Whatever rarity and star a box lists needs its row in the equipment table, with hp above
        // 0.
        for (const LootingBoxLevelRarityConfigItem& found : box.rarityConfigItems)
            EXPECT_GT(Read<LootingRarityEquipmentConfig>().GetData(found.rarity, found.star).minValueHp, 0)
                << "box level " << box.level;
    }
    const auto& second = Read<LootingBoxLevelConfig>().GetData(2).rarityConfigItems;
    EXPECT_EQ(FirstRow(second, &LootingBoxLevelRarityConfigItem::rarity, RarityType::Rare).star, 1)
        << "the second level promises something rare";

    const auto& levels = Read<LootingCharacterLevelConfig>().items;
    ExpectNumbered("LootingCharacterLevelConfig", levels, &LootingCharacterLevelConfigItem::level);
    // Begins with the second row, since each is compared with the one before. Pairs compare the
    // world first and then the stage, so (2, 1) may follow (1, 7); equal ones are allowed too.
    for (size_t i = 1; i < levels.size(); ++i) {
        EXPECT_LE(levels[i].minLootingItemLevel, levels[i].maxLootingItemLevel);
        EXPECT_GE(std::pair(levels[i].unlockedWorldId, levels[i].unlockedStageId),
                  std::pair(levels[i - 1].unlockedWorldId, levels[i - 1].unlockedStageId));
    }
    const LootingBoxCharmLevelConfig& charm = Read<LootingBoxCharmLevelConfig>();
    ExpectNumbered("charm levels", charm.Levels(), &LootingBoxCharmLevelConfigItem::level);
    EXPECT_FALSE(charm.OpenRequires().empty());
    // One row for each tier; if the number is wrong, the test ends before the lookups below.
    ASSERT_EQ(charm.Duplicates().size(), engine::enumValues<SkinTierType>().size());
    for (const SkinTierType tier : engine::enumValues<SkinTierType>())
        EXPECT_EQ(charm.GetDuplicate(tier).tierDuplicateType, tier);
}

// The member pointer lets tables that name the field chance or rate share this sum. Chances are
// fractions, so 0.7 + 0.2 + 0.1 passes and 70 + 20 + 10 does not; the tolerance is for float sums.
template <class Row>
void expectFractionsOfOne(const std::vector<Row>& rows, float Row::* chance, const std::string& where) {
    float sum = 0;
    for (const Row& row : rows) sum += row.*chance;
    EXPECT_NEAR(sum, 1, 1e-5) << where;
}

TEST_F(LootingTables, ChancesAreFractionsAndLevelsListTheSameEntries) {
    const auto& gear = Read<LootingRarityEquipmentConfig>().items;
    for (const auto& box : Read<LootingBoxLevelConfig>().items) {
        expectFractionsOfOne(box.rarityConfigItems, &LootingBoxLevelRarityConfigItem::chance,
                             "box " + std::to_string(box.level));
        // Both lists must have the same length and the same order, not only the same entries. A
        // level therefore has to keep a row for gear that it never drops, with a chance of 0.
        EXPECT_TRUE(std::ranges::equal(box.rarityConfigItems, gear,
                                       [](const auto& rate, const auto& step) {
                                           return rate.rarity == step.rarityType && rate.star == step.star;
                                       }))
            << "box " << box.level;
    }
    for (const auto& charm : Read<LootingBoxCharmLevelConfig>().Levels()) {
        using Rate = LootingBoxCharmLevelRarityConfigItem;
        expectFractionsOfOne(charm.rarityConfigItems, &Rate::chance, "charm " + std::to_string(charm.level));
        // The tier of each row is compared with the enum in its own order, so a missing, doubled
        // or misplaced tier fails.
        EXPECT_TRUE(std::ranges::equal(charm.rarityConfigItems, engine::enumValues<SkinTierType>(), {}, &Rate::tier))
            << "charm " << charm.level;
    }
    for (const auto& chest : Read<LootingPetChestConfig>().items)
        expectFractionsOfOne(chest.rates, &LootingPetChestRarityConfigItem::rate,
                             "pet chest " + std::to_string(chest.id));
    for (const auto& chest : Read<LootingTacticalChestConfig>().items)
        expectFractionsOfOne(chest.rarityConfigItems, &LootingTacticalChestRarityConfigItem::rate,
                             "tactical chest " + std::to_string(chest.level));
}

// Works out rarity and star from the place in the list: row 0 is (1, 1), row 1 is (1, 2) and row
// 11 is (6, 2). The count is asserted first because the loop indexes up to it; a failure there
// leaves only this helper, and the caller goes on.
template <class Row>
void expectTwoStarsEach(const std::vector<Row>& steps, RarityType Row::* rarity, size_t count) {
    ASSERT_EQ(steps.size(), count);
    for (size_t i = 0; i < count; ++i)
        EXPECT_EQ(std::pair(size_t(steps[i].*rarity), size_t(steps[i].star)), std::pair(i / 2 + 1, i % 2 + 1));
}

TEST_F(LootingTables, EachRarityHasTwoStars) {
    // Nine is odd, so equipment ends with (5, 1), and its last rarity has a single star.
    expectTwoStarsEach(Read<LootingRarityEquipmentConfig>().items, &LootingRarityEquipmentConfigItem::rarityType, 9);
    expectTwoStarsEach(Read<LootingRarityPetConfig>().items, &LootingRarityPetConfigItem::rarityType, 12);
    expectTwoStarsEach(Read<LootingRarityFlagConfig>().items, &LootingRarityFlagConfigItem::rarity, 12);
    // Up to Rare, a merge may not ask for pets of the same type.
    for (const auto& step : Read<LootingRarityPetConfig>().items)
        EXPECT_FALSE(step.rarityType <= RarityType::Rare && step.mergedRequiredSameType) << "auto-fuse takes any kind";
    for (const auto& step : Read<LootingRarityFlagConfig>().items) EXPECT_EQ(step.GetMaxLevel(), 10);
}

TEST_F(LootingTables, BossesAndTheirBoxesHold) {
    const LootingEnemyConfig& bosses = Read<LootingEnemyConfig>();
    ExpectNumbered("LootingEnemyConfig", bosses.lootingEnemyConfigItems, &LootingEnemyConfigItem::id);
    float hp = 0;
    // Asks the lookup, not the list, so bosses that it makes by repeating rows must grow as well.
    // Each needs strictly more hp than the one before, starting from 0.
    for (int boss = 1; boss <= 200; ++boss) {
        const LootingEnemyConfigItem row = bosses.GetLootingEnemyConfigItem(boss);
        EXPECT_GT(row.hp, hp) << "boss " << boss;
        EXPECT_GT(row.visual, 0) << "boss " << boss;
        hp = row.hp;
        // The name goes by the id of the row, not by the number of the boss: a repeated boss has
        // the id of the row that it repeats.
        ExpectText(LocalizeKeys::GetBossName(row.id));
    }
    // These are asked for by number; the chests of every fight reward row join them below.
    std::vector<int> chests = {1, 107, 108, 207, 208, 307, 308};
    for (const FightRewardsConfigItem& row : Read<FightRewardsConfig>().items)
        chests.insert(chests.end(),
                      {row.bossFightFreeChestId, row.bossFightAdsChestId, row.arenaFreeChestId, row.arenaAdsChestId});
    // The row that comes back must carry the id that was asked for, so another row in its place
    // does not pass.
    for (const int id : chests) EXPECT_EQ(Read<ChestConfig>().GetData(id).id, id);
}

TEST_F(LootingTables, SideCollectionsHold) {
    EXPECT_TRUE(Read<LootingFlagConfig>().map.contains(1)) << "everybody owns it";
    EXPECT_EQ(Read<LootingRarityFlagConfig>().GetData(RarityType::Common, 1).id, 1);
    ExpectNumbered("LootingRarityFlagConfig", Read<LootingRarityFlagConfig>().items, &LootingRarityFlagConfigItem::id);

    const LootingRarityPetConfig& pets = Read<LootingRarityPetConfig>();
    ExpectNumbered("LootingRarityPetConfig", pets.items, &LootingRarityPetConfigItem::id);
    ExpectNumbered("LootingPetLevelConfig", Read<LootingPetLevelConfig>().items, &LootingPetLevelConfigItem::level);
    // A pet's top level must exist in the level table; the levels are numbered, so their count is
    // the last one.
    for (const LootingRarityPetConfigItem& row : pets.items)
        EXPECT_LE(size_t(row.maxLevel), Read<LootingPetLevelConfig>().items.size()) << "step " << row.id;
    // The id of a found row is above 0, so 0 means that there is no such pet step.
    EXPECT_NE(pets.GetData(RarityType::Epic, 1).id, 0) << "every fortieth draw gives one";
    ExpectNumbered("LootingPetChestConfig", Read<LootingPetChestConfig>().items, &LootingPetChestConfigItem::id);
    for (const LootingPetChestConfigItem& chest : Read<LootingPetChestConfig>().items)
        for (const LootingPetChestRarityConfigItem& row : chest.rates)
            EXPECT_NE(pets.GetData(row.rarity, row.petStar).id, 0);

    const LootingTacticalChestConfig& tactical = Read<LootingTacticalChestConfig>();
    ExpectNumbered("LootingTacticalChestConfig", tactical.items, &LootingTacticalChestConfigItem::level);
    for (const LootingTacticalChestConfigItem& level : tactical.items) {
        // Starts again for every chest level: each one needs its own Legendary entry with one
        // star.
        bool legendary = false;
        for (const LootingTacticalChestRarityConfigItem& rate : level.rarityConfigItems) {
            const auto& items = Read<LootingTacticalEquipmentConfig>()._items;
            // Some item must exist for every rarity and star that can be drawn, or the draw would
            // have nothing to give.
            EXPECT_NE(FirstRarityRow(items, &LootingTacticalEquipmentConfigItem::rarity, rate.rarity, rate.star).id, 0);
            legendary |= rate.rarity == RarityType::Legendary && rate.star == 1;
        }
        EXPECT_TRUE(legendary) << "tactical chest level " << level.level;
    }
    EXPECT_FALSE(Read<LootingTacticalChestAdsConfig>().Data().levels.empty());

    const LootingZombieConfig& zombies = Read<LootingZombieConfig>();
    // The rarity of these three is fixed here by id, so moving rows around in the zombie table
    // shows up.
    EXPECT_EQ(zombies.GetData(1).rarity, RarityType::Common);
    EXPECT_EQ(zombies.GetData(5).rarity, RarityType::Rare);
    EXPECT_EQ(zombies.GetData(13).rarity, RarityType::Epic);
    // Looks up each zombie's rarity and needs a price above 0 for its first upgrade.
    for (const LootingZombieConfigItem& zombie : zombies._items)
        EXPECT_GT(Read<LootingZombieRarityConfig>().GetData(zombie.rarity).GetRequiredExpUpgradeToNext(1), 0)
            << zombie.id;
}

}  // namespace
}  // namespace Runtime
