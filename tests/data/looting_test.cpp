/*
 * Checks the looting rules: gear and skins from crates, the hero's and the box's levels, pets,
 * zombies, flags, tactical equipment, and the stats and combat power that they add up to. The
 * fixture's tables are kept so small that draws are mostly forced and sums can be done by hand.
 * Tests act through the looting operation and read results from it, from the saved documents or
 * from quests that were set up before the action. Some build the operation anew over the same
 * documents, which is how the handling of old or unknown saves is reached.
 */
#include <set>

#include "PlayerTest.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelUpConfig.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/looting/LootingTacticalChestAdsConfig.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/LootingUpgrades.h"
#include "data/operations/looting/PlayerLootingOperation.h"

using namespace Runtime;

namespace {

// Gear ids carry their slot in the thousands, so 1002 is a gun and 3031 a hat. The rarities run
// from Common as 1 to Legendary as 4, which is how the tables name them.
struct LootingRulesTest : PlayerTest {
    using Stat = Looting::StatType;
    using Slot = LootingEquipmentCostumeType;
    using Ids = std::vector<int32_t>;
    using enum RarityType;

    // A row without a chance or rate can't be drawn by luck, so Rare at box level 2 and tactical
    // id 2 turn up through a promise alone. Box level 1 gives 2 stars and level 2 gives 1, which
    // tells a test which row a drop came from. Change a number here and look for the sums below
    // that use it.
    LootingRulesTest()
        : PlayerTest({
              {"LootingCharacterLevelConfig", R"({"items": [
                  {"level": 1, "minLootingItemLevel": 3, "maxLootingItemLevel": 5}, {"level": 2, "requiredLootTime": 5},
                  {"level": 3, "requiredLootTime": 8, "unlockedWorldId": 2, "unlockedStageId": 3}]})"},
              {"LootingEnemyConfig", R"({"lootingEnemyConfigItems": [
                  {"id": 1, "delayWhenDefeated": 100, "adsMinusTime": 60}, {"id": 9}]})"},
              {"LootingBoxLevelConfig", R"({"items": [
                  {"level": 1, "rarityConfigItems": [{"rarity": 1, "star": 2, "chance": 1}]},
                  {"level": 2, "timeWaitingUnlockInMinutes": 30, "adsReduceInMinutes": 10, "finishNowGem": 1,
                   "unlockGemRequired": 20, "unlockedCharacterLevel": 2,
                   "rarityConfigItems": [{"rarity": 1, "star": 1, "chance": 1}, {"rarity": 2, "star": 1}]},
                  {"level": 3, "rarityConfigItems": [{"rarity": 3, "star": 1, "chance": 1}]}]})"},
              {"LootingBoxLevelUpConfig", R"({"items": [{"id": 1, "minLevel": 1, "maxLevel": 2}]})"},
              {"LootingRarityEquipmentConfig", R"({"items": [
                  {"rarityType": 1, "star": 1, "minValueHp": 30},
                  {"rarityType": 3, "star": 1, "minValueHp": 100, "hpStep": 20}]})"},
              {"LootingEquipmentConfig", R"({"_items": [
                  {"id": 1001}, {"id": 2008}, {"id": 3003}, {"id": 4001}, {"id": 5001}, {"id": 6001},
                  {"id": 1002, "tierType": 1, "buffs": [{"statType": 1, "statBuffValue": 0.1}]},
                  {"id": 3031, "tierType": 2, "buffs": [{"statType": 16, "statBuffValue": 0.02}]}]})"},
              {"LootingSkinSetConfig",
               R"({"items": [{"id": 4, "equipmentIds": [{"equipmentId": 1002}, {"equipmentId": 3031}],
                  "buffs": [{"statType": 2, "statBuffValue": 1}], "thirdBuffs": [{"statType": 1, "statBuffValue": 0.2}]}]})"},
              {"LootingBoxCharmLevelConfig", R"({"items": [{
                  "levels": [{"level": 1, "rarityConfigItems": [{"tier": 1, "chance": 1}]},
                             {"level": 2, "unlockCoinRequired": 4}],
                  "openRequires": [{"openSkinRequire": 10}, {"openSkinRequire": 20}, {"openSkinRequire": 30}],
                  "duplicates": [{"tierDuplicateCoin": 1}, {"tierDuplicateCoin": 5}, {"tierDuplicateCoin": 9}]}]})"},
              {"LootingPetConfig", R"({"_items": [{"id": 1}, {"id": 2}]})"},
              {"LootingPetLevelConfig", R"({"items": [{"level": 1}, {"level": 2, "requiredExp": 10},
                  {"level": 3, "requiredExp": 20}, {"level": 4, "requiredExp": 40}]})"},
              {"LootingRarityPetConfig", R"({"items": [
                  {"id": 1, "rarityType": 1, "star": 1, "maxLevel": 3, "hp": 40, "atk": 8, "chanceToAttack": 0.25},
                  {"id": 2, "rarityType": 1, "star": 2, "maxLevel": 4}, {"id": 3, "rarityType": 2, "star": 1, "maxLevel": 4},
                  {"id": 5, "rarityType": 3, "star": 1}]})"},
              {"LootingZombieConfig", R"({"_items": [{"id": 1, "rarity": 1}, {"id": 2, "rarity": 2}]})"},
              {"LootingZombieRarityConfig", R"({"_items": [{"id": 1, "rarity": 1, "health": 7, "baseExp": 100,
                  "expStep": 1.5, "recycleFactor": 0.5, "maxLevel": 4}]})"},
              {"LootingFlagConfig", R"({"_items": [{"id": 1, "antiCrit": true}, {"id": 2}]})"},
              {"LootingRarityFlagConfig", R"({"items": [{"id": 1, "rarity": 1, "star": 1, "normalStatValue": 0.01,
                  "highlightStatValue": 0.03, "levelConfigItems": [{"level": 1, "hp": 3},
                      {"level": 2, "requiredLevelUpItem": 5}]},
                  {"id": 2, "rarity": 2, "star": 1, "requiredUnlockedItem": 3, "unlockWorldRequired": 2,
                   "levelConfigItems": [{"level": 1}]}]})"},
              {"LootingTacticalEquipmentConfig", R"({"_items": [{"id": 1, "rarity": 1, "star": 1, "minHp": 20,
                  "inUsedStatType": 3, "minInUsedStatValue": 0.05}, {"id": 2, "rarity": 4, "star": 1}]})"},
              {"LootingTacticalChestConfig", R"({"items": [
                  {"level": 1, "rarityConfigItems": [{"rarity": 1, "star": 1, "rate": 1}, {"rarity": 4, "star": 1}]},
                  {"level": 2, "required": 15, "rarityConfigItems": [{"rarity": 1, "star": 1, "rate": 1}]}]})"},
              {"LootingTacticalChestAdsConfig", R"({"items": [{"intervalResetPetEpic": 86400, "intervalWatchAds": 60,
                  "levels": [{"level": 1}, {"level": 2, "required": 2}]}]})"},
              {"CharacterConfig", R"({"items": [{"characterId": 11, "rarityType": 2}, {"characterId": 12}]})"},
              {"CharacterLevelUpConfig", R"({"items": [{"rarityType": 2,
                  "battleBuffs": [{"battleBuffStatType": 2, "battleBaseBuffValue": 3, "battleBuffValueStep": 1}]}]})"},
              {"CharacterFamilyConfig", R"({"items": [{"families": [{
                  "familyCharacterIds": [{"familyCharacterId": 11}, {"familyCharacterId": 12}],
                  "battleBuffs": [{"battleBuffStatType": 2, "battleBaseBuffValue": 0.5, "battleBuffValueStep": 9}]}]}]})"},
          }) {}

    static PlayerLootingOperation& rules() { return *player().PlayerLootingOperation; }
    static PlayerLootingData& saved() { return *documents()->Looting(); }
    // Replaces the operation but keeps the documents, so what its constructor puts right becomes
    // visible. Pointers to saved items stay good, while the old operation must not be used any
    // more, which is why rules() looks it up on each call.
    static void loadAgain() {
        player().PlayerLootingOperation =
            engine::make<PlayerLootingOperation>(documents()->Looting(), documents()->World(), documents()->Resource());
    }
    static auto gear(int id, float hp, RarityType rarity = Common, int stars = 1,
                     std::vector<PlayerEffectStatData> stats = {}) {
        return rules().CreateNewLootingEquipmentData(id, 1, rarity, stars, hp, 0,
                                                     engine::List<PlayerEffectStatData>::make(stats));
    }
    // A draw picks an empty slot as long as there is one, so each piece has to be put on before
    // the next is made. Six rounds fill all six slots.
    static void wearStarters() {
        for (int i = 0; i < 6; ++i) rules().AddLootingEquipment(rules().CreateNewLootingEquipmentData());
    }
    static float total(Stat type, LootingStatOptions options = {}) {
        return CharacterLootingConstant::GetStat(rules().GetLootingPlayerStatsDictionary(options), type);
    }
    // Sets the level directly on the saved pet, without food. Its stat data are not raised along
    // with it, so NumberOfLevelUpdatedTimes stays at 1.
    static auto pet(int level, int kind = 1, RarityType rarity = Common) {
        const auto made = rules().CreateNewLootingPetData(kind, rarity, 1);
        made->Level = level;
        return made;
    }
    /// Uid × number, and the slot of one that has one.
    static std::string stacks() {
        // Each entry ends with a blank, also the last one: "1x1@1 3x2 " is one zombie with uid 1
        // in slot 1 and a free stack of two with uid 3.
        std::string text;
        for (const auto& zombie : rules().ListLootingZombiePets())
            text += std::to_string(zombie->ZombieUid) + "x" + std::to_string(zombie->Number) +
                    (zombie->EquippedSlotId < 0 ? " " : "@" + std::to_string(zombie->EquippedSlotId) + " ");
        return text;
    }
    void pass(double seconds) { phone.now += engine::TimeSpan::fromSeconds(seconds); }
};

TEST_F(LootingRulesTest, AnEarlySaveGetsItsFlagAndKeepsOthers) {
    // Flag 1 is taken away and the level data are made empty before the reload, as they would be
    // in a save from before there were flags. The reload gives flag 1 back, but equips none.
    saved().LootingFlags.clear();
    rules().AddFlag(2);
    saved().PlayerLootingFlagLevelData = engine::make<PlayerLootingFlagLevelData>();
    saved().PlayerLootingAutoLootSettingsData.crowbarNumber = 10;
    loadAgain();
    EXPECT_TRUE(rules().HasLootingFlagData(1));
    const auto other = rules().GetLootingFlagData(2);
    EXPECT_EQ(std::tuple(other->Level(), other->RarityType(), other->Stars()), std::tuple(1, Common, 1));
    EXPECT_FALSE(rules().GetEquippedLootingFlagData());
    EXPECT_EQ(rules().PlayerLootingAutoLootSettingsData().crowbarNumber, 1);
}

TEST_F(LootingRulesTest, GearStaysWhatItWasWhenItsTableChanges) {
    // The table would give 100 + 19 * 20 = 480 at level 20, so a reload that worked out the value
    // anew would show up against 290.
    const float weaker = 100 + 19 * 10;  // than the table's gear of that level
    rules().AddLootingEquipment(rules().CreateNewLootingEquipmentData(1001, 20, Epic, 1, weaker, 30, {}));
    loadAgain();
    const auto gear = rules().GetLootingEquipmentData(uint8_t(Slot::Gun));
    EXPECT_EQ(std::pair(gear->Level, gear->Hp), std::pair(20, weaker));
}

TEST_F(LootingRulesTest, ASaveOfANewerGameIsKeptAndPlayable) {
    wearStarters();
    // 1999 and the 99s below have no rows in the tables. The pet and the zombie are made with a
    // known id first and renamed in the save, so that they are equipped when the reload meets
    // them.
    rules().UseSkins({1999});
    rules().EquipLootingPet(pet(1)->Uid);
    saved().LootingPets[0]->Id = 99;
    rules().EquipZombiePet(0, rules().AddZombie(1, 1, 1, true)->ZombieUid);
    saved().LootingZombiePets.at(1)->ZombieId = 99;
    rules().AddLootingTacticalEquipments({99});
    rules().AddFlag(99);
    rules().EquipLootingFlag(99);
    // 50 is far beyond the last row of each of these tables.
    saved().LootingPlayerLevel = saved().LootingEquipmentBoxLevel = saved().LootingEquipmentBoxCharmLevel = 50;
    loadAgain();

    // Health has to be just the sum of the worn pieces: the unknown pet, zombie, tactical item and
    // flag add nothing, even when equipped.
    float worn = 0;
    for (const auto& [slot, piece] : saved().LootingEquipments) worn += piece->Hp;
    EXPECT_FLOAT_EQ(total(Stat::Health), worn);
    EXPECT_TRUE(rules().GetLootingPetsData().empty() && rules().ListLootingZombiePets().empty() &&
                rules().GetLootingTacticalEquipments().empty());
    EXPECT_EQ(rules().GetSkins(Slot::Gun), Ids{1001});
    // The lists above hide what has no row, but the save still holds all three, so nothing is lost
    // when a game that knows them opens it.
    EXPECT_EQ(saved().LootingPets.size() + saved().LootingZombiePets.size() + saved().LootingTacticalEquipments.size(),
              3u);
    EXPECT_TRUE(rules().IsLootingBoxAtMaxLevel() && rules().IsLootingBoxCharmAtMaxLevel());
    EXPECT_FALSE(rules().AddPlayerExp(1000));
    for (int i = 0; i < 40; ++i) EXPECT_NE(rules().CreateNewLootingEquipmentData()->Id, 1999);
    // The level must neither be raised nor be cut down to 3, the last row.
    rules().LevelUpImmediateBoxLevel(5);
    EXPECT_EQ(rules().LootingBoxLevel(), 50);
}

TEST_F(LootingRulesTest, TheHeroRisesOneLevelAtATimeUpToHisStage) {
    EXPECT_FALSE(rules().AddPlayerExp(3));
    // Level 2 needs 5 and the sum is 103, yet one call gives one level and the count starts again
    // at 0.
    EXPECT_TRUE(rules().AddPlayerExp(100));
    EXPECT_EQ(std::pair(rules().LootingPlayerLevel(), rules().CurrentLevelLootingTimes()), std::pair(2, 0));
    // Level 3 needs world 2, stage 3, so stage 2 holds the hero back although 20 is more than the
    // 8 required. World 3 is past the cap even with stage 2, and the 20 were kept.
    documents()->World()->CurrentWorldId = documents()->World()->CurrentStageId = 2;
    EXPECT_FALSE(rules().AddPlayerExp(20));
    EXPECT_EQ(rules().GetNextMaxPlayerLevelConfig().unlockedStageId, 3);
    documents()->World()->CurrentWorldId = 3;
    EXPECT_TRUE(rules().AddPlayerExp(1)) << "what was gathered at the cap counts";
}

TEST_F(LootingRulesTest, WaitsRunOutAndAdsShortenThem) {
    // Nothing is waited for yet, so this ad must not be saved up. After the defeat one ad takes 60
    // from 100 and leaves 40.
    rules().SkipAdsToFightBoss();
    EXPECT_TRUE(rules().CanFightBoss());
    rules().DefeatedByEnemy();
    rules().SkipAdsToFightBoss();
    EXPECT_NEAR(rules().GetRemainTimeToFightBoss(), 40, 0.01);

    const auto quest = count(QuestType::LevelUpLootingBoxToLevel, 2);
    EXPECT_EQ(rules().GetCurrentSuitableIAPLootingBoxLevelUpOffer().id, 1);
    // Starts the wait of 30 minutes, which the ad cuts to 20. The quest counts at once and the
    // offer goes away, though the box still gives level 1.
    rules().UpgradeLootingBoxLevel();
    rules().SkipAdsBoxLevelUp();
    EXPECT_EQ(quest->CurrentValue, 1);
    EXPECT_EQ(rules().GetCurrentSuitableIAPLootingBoxLevelUpOffer().id, 0);
    // One second before the end LootingBoxLevel() is still 1, while the current state already
    // names level 2. The limit itself ends the wait.
    pass(20 * 60 - 1);
    EXPECT_EQ(std::pair(rules().LootingBoxLevel(), rules().GetCurrentStateBoxLevel().level), std::pair(1, 2));
    pass(1);
    EXPECT_EQ(rules().LootingBoxLevel(), 2);
    const auto questForTheNext = count(QuestType::LevelUpLootingBoxToLevel, 3);
    // Five levels are asked for, but the table ends at 3, so one is given.
    rules().LevelUpImmediateBoxLevel(5);
    EXPECT_EQ(rules().LootingBoxLevel(), 3);
    EXPECT_EQ(questForTheNext->CurrentValue, 1) << "levels that are bought count, too";
}

TEST_F(LootingRulesTest, WhatIsSoldSaysWhyItIsNot) {
    // Sets the amount instead of adding to it, so each block starts from a known sum.
    const auto own = [](MoneyType money, int amount) {
        player().PlayerResourceOperation->SetResource(money, amount, false);
    };
    const auto buys = [](LootingUpgrade upgrade) { return LootingUpgrades::Buy(upgrade); };
    using enum LootingUpgrade;

    // Gems are short as well, but the hero's level is checked first. The reason given depends on
    // this order.
    own(MoneyType::Gem, 19);
    EXPECT_EQ(buys(Box), Refusal::NotReached) << "the hero is too low";
    rules().AddPlayerExp(5);
    EXPECT_EQ(buys(Box), Refusal::CantPay);
    EXPECT_EQ(buys(BoxAtOnce), Refusal::NotOwned);
    // 20 starts the upgrade and 30 finishes it, 1 gem for each of the 30 minutes. What is left,
    // 399, has to be too little for flag 2.
    own(MoneyType::Gem, 20 + 30 + 399);
    EXPECT_EQ(buys(Box), Refusal::None);
    EXPECT_EQ(buys(Box), Refusal::TooEarly);
    EXPECT_EQ(buys(BoxAtOnce), Refusal::None);
    // Box level 3 is the last row, so there is nothing more to buy. Flag 1 is refused as well,
    // since the player has it from the start.
    rules().LevelUpImmediateBoxLevel(1);
    EXPECT_EQ(buys(Box), Refusal::AtTop);
    EXPECT_EQ(LootingUpgrades::BuyFlag(1), Refusal::AtTop);
    EXPECT_EQ(LootingUpgrades::BuyFlag(2), Refusal::CantPay) << "the box took 50";

    own(MoneyType::CharmCoin, 4);
    EXPECT_EQ(buys(Charm), Refusal::None);
    EXPECT_EQ(buys(Charm), Refusal::AtTop);

    // Exactly the price of flag level 2 and of the next rarity. The rarity is refused twice, first
    // for the missing level and then for world 2, and neither refusal may take a thread.
    own(MoneyType::Thread, 5);
    own(MoneyType::GoldThread, 3);
    EXPECT_EQ(buys(FlagRarity), Refusal::TooEarly) << "levels come first";
    EXPECT_EQ(buys(FlagLevel), Refusal::None);
    EXPECT_EQ(buys(FlagLevel), Refusal::AtTop);
    EXPECT_EQ(buys(FlagRarity), Refusal::NotReached);
    documents()->World()->CurrentWorldId = 2;
    EXPECT_EQ(buys(FlagRarity), Refusal::None);
    EXPECT_EQ(buys(FlagRarity), Refusal::AtTop);
    // Everything was paid exactly, so any refusal that took money or any wrong price would show up
    // here.
    for (const MoneyType money : {MoneyType::CharmCoin, MoneyType::Thread, MoneyType::GoldThread})
        EXPECT_EQ(player().PlayerResourceOperation->GetResource(money), 0);
}

TEST_F(LootingRulesTest, TheShopOffersTheNextBetterWeapon) {
    rules().AddLootingEquipment(gear(1001, 1, Epic, 1));
    // At 4 there is no offer yet; one more defeated enemy brings it.
    rules().SetEnemyIdNumber(4);
    EXPECT_EQ(rules().GetCurrentSuitableIAPArenaItemOffer(), IAPProductId::None);
    rules().DefeatEnemy();
    EXPECT_EQ(rules().GetCurrentSuitableIAPArenaItemOffer(), IAPProductId::ArenaWeapon1);
    // This piece goes to slot 3 and leaves the gun as it was, yet the offer moves on, so it
    // doesn't look at the gun alone.
    rules().AddLootingEquipment(gear(3003, 1, Legendary, 1));
    EXPECT_EQ(rules().GetCurrentSuitableIAPArenaItemOffer(), IAPProductId::ArenaWeapon3);
}

TEST_F(LootingRulesTest, CratesFillTheSlotsAndThenFollowTheBox) {
    wearStarters();
    EXPECT_EQ(rules().GetEquippedEquipmentIds(), (Ids{1001, 2008, 3003, 4001, 5001, 6001}));
    rules().UpgradeLootingBoxLevel();
    std::set<int> levels;
    // A hero of level 1 finds levels 3 to 5. With 100 draws it is next to impossible that one of
    // the three is missing by chance.
    for (int i = 0; i < 100; ++i) {
        const auto drop = rules().CreateNewLootingEquipmentData();
        EXPECT_EQ(drop->Stars, 2) << "the level that is still waited for doesn't count";
        levels.insert(drop->Level);
    }
    EXPECT_EQ(levels, (std::set{3, 4, 5}));
    rules().SkipNowBoxLevelUp();
    // Rare has no chance at box level 2, so this is the piece promised for reaching the level. The
    // draw after it is back to Common, as the promise holds once.
    const auto promised = rules().CreateNewLootingEquipmentData();
    EXPECT_EQ(promised->RarityType, Rare);
    EXPECT_EQ(rules().AddLootingEquipment(promised, true), 1) << "its skin is a duplicate";
    EXPECT_EQ(rules().CreateNewLootingEquipmentData()->RarityType, Common);
}

TEST_F(LootingRulesTest, AFindGivesThePowerThatItPromises) {
    for (const int id : {1013, 2013, 3013, 4013}) rules().AddLootingEquipment(gear(id, 100));
    for (const int id : {1013, 1001, 5013}) {  // the same skin; one that breaks the set; one that completes it
        const auto found = gear(id, 300, Rare, 1, {{Stat::Crit, 0.013f}});
        const float before = rules().GetCombatPower();
        // Has to be asked before the piece is put on, because that replaces the worn one it is
        // compared with. In the last round slot 5 is still empty, so the gain is measured against
        // nothing.
        const float promised =
            rules().CalculateNewEquipmentCombatPowerDelta(rules().GetLootingEquipmentData(uint8_t(id / 1000)), found);
        rules().AddLootingEquipment(found);
        EXPECT_NEAR(rules().GetCombatPower() - before, promised, 0.01) << id;
    }
}

TEST_F(LootingRulesTest, AutoLootStopsAsItsModeSays) {
    // The odd fractions would bring out rounding differences if the two sides of the comparison
    // were summed in different ways. A piece against itself has to give exactly 0.
    rules().AddLootingEquipment(gear(1001, 100.1f, Common, 1, {{Stat::Crit, 0.013f}}));
    const auto worn = rules().GetLootingEquipmentData(1);
    EXPECT_EQ(rules().CalculateNewEquipmentCombatPowerDelta(worn, worn), 0);
    // The digits expected below follow this order. "wanted" passes with 1 star because a higher
    // rarity than the chosen Epic makes up for stars, while "fewStars" is Epic itself and needs 2.
    // A stat counts by its type, so a value of 0 is enough.
    const auto stronger = gear(1001, 200), wanted = gear(1001, 1, Legendary, 1, {{Stat::Crit, 0}}),
               both = gear(1001, 200, Epic, 2, {{Stat::Crit, 0}}), fewStars = gear(1001, 1, Epic, 1, {{Stat::Crit, 0}}),
               otherStat = gear(1001, 1, Epic, 2, {{Stat::Stun, 0}});
    using Settings = PlayerLootingAutoLootSettingsData;
    for (const auto& [mode, expected] : {std::pair(&Settings::matchAllSelectedSettings, "01100"),
                                         {&Settings::matchPowerAndAllSelectedSettings, "00100"},
                                         {&Settings::matchPowerOrAllSelectedSettings, "11100"}}) {
        // New settings in each round, so that the mode of the round before is no longer set.
        Settings settings{.rarityType = Epic, .stars = 2, .isCritStatSelected = true};
        settings.*mode = true;
        rules().UpdateAutoLootSettings(settings);
        std::string stops;
        for (const auto& drop : {stronger, wanted, both, fewStars, otherStat})
            stops += rules().CheckNewLootingEquipmentMatched(drop, settings) ? '1' : '0';
        EXPECT_EQ(stops, expected);
    }
}

TEST_F(LootingRulesTest, EverythingOwnedAddsToTheStatsAndBonusesComeLast) {
    // The combat power of a hero who owns nothing but his base values.
    EXPECT_EQ(rules().GetCombatPower(), 90);
    rules().AddLootingEquipment(gear(1002, 100));
    rules().AddLootingEquipment(gear(3031, 30));
    rules().AddLootingTacticalEquipments({1});
    // Owning the tactical item gives its health but not its speed, which comes with a slot.
    EXPECT_EQ(total(Stat::Speed), 0);
    rules().EquipLootingTacticalEquipment(1, 0);
    rules().EquipZombiePet(0, rules().AddZombie(1, 3, 1, true)->ZombieUid);
    rules().EquipLootingFlag(1);
    // The flag marks antiCrit, so that stat gets the highlighted 0.03 and antiStun the normal
    // 0.01.
    EXPECT_FLOAT_EQ(total(Stat::AntiCrit), 0.03f);
    EXPECT_FLOAT_EQ(total(Stat::AntiStun), 0.01f);
    EXPECT_FLOAT_EQ(total(Stat::Speed), 0.05f);
    EXPECT_FLOAT_EQ(total(Stat::Crit), 0.02f);
    // Trying on no skin in the hat's slot takes away the crit of skin 3031.
    EXPECT_EQ(total(Stat::Crit, {.selectSkinEquipmentType = Slot::Hat, .selectSkinId = -1}), 0);
    rules().EquipLootingPet(pet(1)->Uid);
    EXPECT_EQ(rules().GetPetInfo().chanceToAttack, 0.25f);

    // Gun, hat, tactical item, zombie, flag and pet make 200. Three zombies were added, but their
    // 7 counts once.
    const float flat = 100 + 30 + 20 + 7 + 3 + 40;
    // The gun's skin gives 0.1 and the set 0.2. Bonuses are added up before they multiply: 200 *
    // 1.3 = 260, not 200 * 1.1 * 1.2 = 264.
    EXPECT_FLOAT_EQ(total(Stat::Health), flat * 1.3f);
    EXPECT_FLOAT_EQ(total(Stat::Health, {.withoutSkinSet = true, .withSkinSetId = 4}), flat * 1.1f);
    // Without the gun its skin's 0.1 is gone, too, so 100 is left with no factor.
    EXPECT_FLOAT_EQ(total(Stat::Health, {.withoutSkinSet = true, .withoutEquipmentType = Slot::Gun}), flat - 100);
    // The hero has 15 and the pet 8. The set's attack buff of 1 doubles them when the set is named
    // in the options; the plain totals below don't have it.
    EXPECT_FLOAT_EQ(total(Stat::Attack, {.withSkinSetId = 4}), 2 * (15 + 8));

    const auto own = [](int id, int level) {
        (documents()->Resource()->OwnedCharacters[id] = engine::make<PlayerCharacterData>())->Level = level;
    };
    // A level of 5 gives 3 + 4 * 1 = 7. The other character has level 0, which doesn't count as
    // owned, so the family gives nothing yet.
    own(11, 5);
    own(12, 0);
    EXPECT_FLOAT_EQ(total(Stat::Attack), 23 + 7);
    // At level 1 the family gives its base of 0.5. With the level 5 of the other member it would
    // be 0.5 + 4 * 9.
    own(12, 1);
    EXPECT_FLOAT_EQ(total(Stat::Attack), 30 * 1.5f) << "the family has its lowest member's level";
    EXPECT_FLOAT_EQ(rules().GetStatBuffFromCharacters(Stat::Attack), 7);
}

TEST_F(LootingRulesTest, CratesEarnSkinsAndDuplicatesCoins) {
    // The first skin takes 10 of the 25 even though none can be given, and 15 remain towards the
    // next 20.
    EXPECT_TRUE(rules().GenerateSkins(25, false).GivenSkinIds.empty()) << "no gun is worn";
    EXPECT_EQ(std::pair(rules().LootingCurrentNumberToNextSkin(), rules().LootingCurrentNumberToNextSkinRequired()),
              std::pair(15, 20));
    wearStarters();
    const auto sets = count(QuestType::UnlockFullSetLootingSkin);
    // 15 + 40 = 55 pays for 20 and 30 and leaves 5. The two skins complete set 4, which is what
    // the quest counts.
    EXPECT_EQ(rules().GenerateSkins(40, true).NewSkinIds, (Ids{3031, 1002})) << "only the first is the lesson's";
    EXPECT_EQ(sets->CurrentValue, 1);
    // 5 + 25 = 30 opens exactly one more, as the last requirement goes on for all later skins.
    // Both skins with a tier are owned by now, so it turns into coins.
    const auto again = rules().GenerateSkins(25, true);
    EXPECT_TRUE(again.Duplicates == 1 && again.NewSkinIds.empty());
    EXPECT_GT(again.CharmCoins, 0);
    EXPECT_EQ(saved().NewSkins.items(), (Ids{3031, 1002}));
    EXPECT_TRUE(rules().ClearNewSkins(Slot::Hat));
    EXPECT_FALSE(rules().ClearNewSkins(Slot::Hat));
    EXPECT_EQ(rules().NumberOfNewSkins(Slot::Gun), 1);
    rules().UseSkins({1002, 3031});
    EXPECT_EQ(rules().GetCurrentSetsSkin().at(0).EquipmentIds, (Ids{1002, 3031}));
}

TEST_F(LootingRulesTest, EveryFortiethPetIsEpicWithinItsInterval) {
    // Starts the interval now, so it can't run out during the draws. After 40 the count goes on,
    // and the reset sets it to 0 once the interval is over.
    saved().LootingPetChestEpicItemLastResetTime = phone.now;
    for (int draw = 1; draw <= 45; ++draw) EXPECT_EQ(rules().GachaPet(), draw == 40);
    EXPECT_FALSE(rules().CheckAndResetEpicPet());
    pass(double(rules().GetRemainTimeToResetEpicPet()));
    EXPECT_TRUE(rules().CheckAndResetEpicPet());
    EXPECT_EQ(rules().LootingPetChestEpicItemDrawNumber(), 0);
}

TEST_F(LootingRulesTest, APetTakesOnlyTheFoodThatItNeeds) {
    const auto fed = pet(1);
    const auto quest = count(QuestType::FeedPet);
    // Level 2 takes 10 and leaves 5 of the 20 for level 3, so the next meal takes just 15 of 300.
    // Level 3 is the most for this rarity and star, and then nothing is taken. The quest counts
    // the 30 eaten, not what was offered.
    EXPECT_EQ(rules().FeedPet(fed->Uid, 15).ExpTaken, 15);
    EXPECT_EQ(rules().FeedPet(fed->Uid, 300).ExpTaken, 15);
    EXPECT_EQ(rules().FeedPet(fed->Uid, 300).ExpTaken, 0);
    EXPECT_EQ(std::tuple(fed->Level, fed->ExpFeedCount, fed->FirstStatData->NumberOfLevelUpdatedTimes),
              std::tuple(3, 0, 3));
    EXPECT_EQ(quest->CurrentValue, 30);
}

TEST_F(LootingRulesTest, AutoFuseSparesWhatThePlayerCaresForAndRunsOnce) {
    // Nine pets are made in all. The plan may use just these three of kind 1, the highest level as
    // target: one of the two of kind 2 is equipped, the other level 3 is locked, and the Epics are
    // left alone.
    const auto equipped = pet(1, 2), sameKind = pet(2, 2), best = pet(3), second = pet(2), third = pet(1);
    pet(3)->IsFuseLocked = true;
    for (int i = 0; i < 3; ++i) pet(1, 1, Epic);
    rules().EquipLootingPet(equipped->Uid);
    const auto plan = rules().GetAutoFusedItems();
    ASSERT_EQ(plan.size(), 1u);
    EXPECT_TRUE(plan[0].target == best && plan[0].firstMaterial == second && plan[0].secondMaterial == third);

    // The material is worth 10 for its level plus 35, and 45 is enough for the 40 of level 4. With
    // 2 stars the pet may reach that level. The forecast must not touch the pet itself.
    second->ExpFeedCount = 35;
    EXPECT_EQ(rules().CalculateNextPetAfterAutoFuse(best, second, third)->Level, 4);
    EXPECT_EQ(std::pair(best->Level, best->FirstStatData->NumberOfLevelUpdatedTimes), std::pair(3, 1));
    EXPECT_EQ(rules().AutoFusePets(plan).size(), 1u);
    // The materials of the old plan are used up, so running it again must do nothing.
    EXPECT_TRUE(rules().AutoFusePets(plan).empty());
    // One pet can't serve as both materials. The refusal leaves the target as the first fusion
    // made it.
    EXPECT_FALSE(rules().FusePet(best->Uid, sameKind->Uid, sameKind->Uid, Rare, 1, true));
    EXPECT_EQ(std::tuple(best->Level, best->RarityType, best->Stars), std::tuple(4, Common, 2));

    // Fusing by hand may use the equipped pet, and then none is equipped. Of the 9 pets two
    // fusions took 4, which leaves 5.
    EXPECT_TRUE(rules().FusePet(best->Uid, sameKind->Uid, equipped->Uid, Rare, 1, true));
    EXPECT_EQ(rules().EquippedPetUid(), -1);
    EXPECT_EQ(rules().GetLootingPetsData().size(), 5u);
}

TEST_F(LootingRulesTest, ZombieStacksSplitAndMerge) {
    const auto first = rules().AddZombie(1, 1, 1, true);
    EXPECT_EQ(rules().AddZombie(1, 2, 1, true), first);
    EXPECT_EQ(documents()->MiniGame()->ZombieHuntCurrentFoundNumber, 3);
    // One zombie goes into the slot and keeps uid 1, while the other two become a stack of their
    // own. When uid 3 takes the slot instead, uid 1 leaves it and joins the zombies that stay
    // free.
    rules().EquipZombiePet(1, 1);
    EXPECT_EQ(stacks(), "1x1@1 3x2 ");
    rules().EquipZombiePet(1, 3);
    EXPECT_EQ(stacks(), "1x2 3x1@1 ");
    // The steps are 100, 150 and 225. 260 pays for two and leaves 10, so 215 more are needed for
    // the third. The zombie that grew keeps uid 1, and the one left at level 1 gets a new uid.
    EXPECT_EQ(rules().AddExpToZombie(1, 260).Levels, 2);
    EXPECT_EQ(stacks(), "1x1 3x1@1 5x1 ");
    EXPECT_FALSE(rules().CanLevelUpZombiePet(first, 214));
    EXPECT_TRUE(rules().CanLevelUpZombiePet(first, 215));
    // A zombie is worth 100 plus half of the experience it was given: 100 + 260 * 0.5 = 230.
    EXPECT_EQ(rules().CalculateZombiesToConvertToExp({first}), 230);

    // The next level starts at 100 + 150 + 225 = 475, and the reload cuts the saved value to one
    // below it. The pointer still leads to the saved zombie.
    first->CurrentExp = 600;
    loadAgain();
    EXPECT_EQ(first->CurrentExp, 474);
    EXPECT_EQ(rules().RemoveZombiesToConvertToExp({3}), 0) << "it is in a slot";
    // Once free, it joins the other zombie of level 1. Naming the stack three times yields the two
    // it holds, 2 * 100, and no more.
    rules().UnequipZombiePet(3);
    EXPECT_EQ(rules().RemoveZombiesToConvertToExp({3, 3, 3}), 200);
    EXPECT_EQ(stacks(), "1x1 ");
    EXPECT_EQ(rules().AddExpToZombie(rules().AddZombie(2, 1, 1, true)->ZombieUid, 5).Levels, 0) << "it has no row";
}

TEST_F(LootingRulesTest, TacticalDrawsKeepTheirPromiseAndBecomeLevels) {
    // The promise falls due at draw 400, which is the fifth of these 20, at index 4. Id 2 has no
    // rate, so luck can't put it there. 15 draws remain after it, and the chest keeps 20 - 15 = 5
    // towards its next level.
    saved().LootingTacticalChestLegendItemDrawNumber = 395;
    const auto quest = count(QuestType::LevelUpTacticalBoxLevel, 2);
    const auto drawn = rules().DrawTacticals(20, false);
    EXPECT_EQ(drawn.Ids.at(4), 2);
    EXPECT_TRUE(drawn.IsChestLevelUp);
    EXPECT_EQ(quest->CurrentValue, 1);
    EXPECT_EQ(std::pair(rules().LootingTacticalChestLegendItemDrawNumber(), rules().LootingTacticalChestLevelExp()),
              std::pair(15, 5));
    // The other 19 draws are all id 1. They lift it to level 6, and the 3 fragments left are too
    // few for another level.
    const auto upgrades = rules().UpgradeAllTacticalEquipments();
    ASSERT_EQ(upgrades.size(), 1u);
    EXPECT_EQ(std::pair(upgrades[0].currentLevel, rules().TryGetLootingTacticalEquipmentData(1)->Fragments),
              std::pair(6, 3));
    EXPECT_FALSE(rules().CanEnhanceAllTactical());

    std::string told;
    subscriptions += WorldMessenger::Subscribe<UpdatedLootingTacticalEquipmentMessage>(
        LootingScope{}, [&](const UpdatedLootingTacticalEquipmentMessage& message) {
            told += (message.Equipped ? "+" : "-") + std::to_string(message.Id);
        });
    // Putting id 2 into the same slot first reports that id 1 is out. Taking off id 1 after that
    // changes nothing, so no message is sent.
    rules().EquipLootingTacticalEquipment(1, 2);
    rules().EquipLootingTacticalEquipment(2, 2);
    rules().UnequipLootingTacticalEquipment(1);
    EXPECT_EQ(told, "+1-1+2");
}

TEST_F(LootingRulesTest, AnAdThatEndsAfterMidnightIsTheNewDaysFirst) {
    EXPECT_TRUE(rules().ShouldWatchAdsTacticalByTimeCondition());
    rules().DrawTacticals(1, true);
    EXPECT_EQ(std::pair(rules().GetCurrentTacticalAdsItem().level, rules().GetNextTacticalAdsItem().level),
              std::pair(1, 2));
    // Two ads reach level 2. The draw itself doesn't check the 60 seconds between ads; that is
    // left to the two questions below.
    rules().DrawTacticals(1, true);
    EXPECT_EQ(rules().GetCurrentTacticalAdsItem().level, 2);
    EXPECT_FALSE(rules().ShouldWatchAdsTacticalByTimeCondition() || rules().CheckAndUpdateWatchAdsTactical());
    // Leads into the next day. Nothing asks for an update before the draw, so the draw has to
    // start the new day's count itself: 1, not 3.
    pass(12 * 3600);
    rules().DrawTacticals(1, true);
    EXPECT_EQ(rules().CurrentDailyWatchedAdsTactical(), 1);
}

}  // namespace
