/*
 * Plays through the looting collections as a player would: skins and sets, pets, flags, tactical
 * items and zombies. The tests put the player into a state by writing to the saved data or calling
 * PlayerLootingOperation, then press controls and check texts, marks, owned money and combat
 * power. Many end with a restart and read the data again, which shows that the change was saved
 * and not just displayed. Two clicks in a row on paying buttons check that a purchase is charged
 * once. Near the end, one test leaves the windows aside and walks the config tables, comparing
 * combat power level by level.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/looting/LootingStatTotals.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/Button.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/fighters/BattlePet.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindowData.h"
#include "looting/ui/collections/flags/LootingFlagModalData.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "support/FeatureTest.h"
#include "support/SeenOffers.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

// Shared fixture. It reaches the same data by two ways: looting() goes through the game's
// operations, while saved() writes straight into the player's document to set up counts and levels
// that would take long to earn.
struct Collections : FeatureTest {
    Collections() { markOffersAsSeen(); }

    static PlayerLootingOperation& looting() { return *player().PlayerLootingOperation; }
    static PlayerLootingData& saved() { return *player().PlayerData->Looting(); }
    template <class Table>
    const Table& table() {
        return *finish(Get<DataConfigManager>().Load<Table>());  // it stays loaded
    }
    static bool isOpen(const char* id) { return bool(Get<UIManager>().FindModal(id)); }
    // This is the value the scene holds, not a fresh calculation, so tests that change the data
    // directly let some time run before they read it. looting().GetCombatPower() asks the
    // operation instead.
    static float power() { return Get<LootingPVPArenaEntitiesManager>().CurrentCombatPower; }
    // A raised cell has its own sorting order, which lifts it out of its window's. Like takesTaps,
    // this dereferences what find returns, so the object must be there.
    static bool isRaised(const std::string& cell) { return find(cell)->get<engine::Canvas>()->sortingOverride; }
    static bool takesTaps(const std::string& button) { return find(button)->get<engine::Button>()->interactable; }

    void enterLooting() {
        closeWindows();
        markOffersAsSeen();
        press("looting/_entryBtn");
        waitFor("_lootButton");
    }
    void arriveAtTheCollections() {
        goToStage(1, 6);
        enterLooting();
    }
    // Sends both clicks before anything settles, so the second reaches the button before the game
    // has had time to react to the first. The button is looked up once, because the first click
    // may already change what is on screen.
    void pressTwice(const std::string& button) {
        const auto control = find(button)->get<engine::Button>();
        control->onPointerClick({});
        control->onPointerClick({});
        settle();
    }
    void goBack() {
        finish(engine::finger::pressBack());
        settle();
    }
    /// Offers follow an ad.
    void goBackTo(const char* id) {
        // The short run gives such an offer time to appear. The loop then goes back while the
        // wanted window is open but not on top, and stops as well if that window has been closed.
        run(0.5f);
        const UIManager& windows = Get<UIManager>();
        while (isOpen(id) && windows.CurrentModal().get() != windows.FindModal(id).get()) goBack();
    }
    /// Taps what is marked as better than what the hero uses, until no window above looting's has such a mark.
    void followMarks() {
        // Each turn either follows one mark or closes one window, so 40 is only a bound that turns
        // a mark which never goes out into a failure instead of an endless loop.
        for (int taps = 0; taps < 40; ++taps) {
            // The mark is looked up under the path of the top window, so a mark in a window
            // beneath it is not pressed by mistake.
            const std::string window = Get<UIManager>().CurrentModal()->path(), mark = window + "/_betterMark";
            if (window == ModalIds::LOOTING_GAME) return;
            if (find(mark))
                press(mark);
            else
                goBack();
        }
        ADD_FAILURE() << "a mark stays";
    }
    void seeTheBoxThrough() {
        // At most 40 turns of half a second. Running out of turns is no failure here, so a caller
        // that cares checks afterwards that the window is gone.
        for (int taps = 0; taps < 40 && isOpen(ModalIds::GACHA_PRESENTING); ++taps) {
            run(0.5f);
            if (find("_openButton") && takesTaps("_openButton")) press("_openButton");
        }
    }
    void picture(const std::string& name) {
        run(0.4f);
        savePicture("collections-" + name);
    }
};

// One crate is made to bring both a level-up and a skin, to see that the two announcements do not
// overlap. The second half collects a whole set and wears it, piece by piece through the windows
// that lead to each other.
TEST_F(Collections, ASkinFromACrateShowsItsTierThenItselfAndCompletesASet) {
    arriveAtTheCollections();
    setOwned(MoneyType::LootingTicket, 5);
    // Leaves the counter one short of the next skin: with 10 required and 3 counted, 10 - 1 - 3 =
    // 6 are added and it stands at 9.
    looting().IncreaseCurrentNextToSkin(looting().LootingCurrentNumberToNextSkinRequired() - 1 -
                                        looting().LootingCurrentNumberToNextSkin());
    // One short again, so that the same crate also completes the player's level.
    saved().CurrentLevelLootingExp = looting().GetNextPlayerLevelConfigItem().requiredLootTime - 1;
    press("_lootButton");
    waitFor("_equipNewEquipmentButton");
    tap("_equipNewEquipmentButton");
    const auto isBannerSeen = [] { return bool(find(ActivityIds::CHARACTER_LEVEL_UP)); };
    runUntil(isBannerSeen);
    // Ends at whichever comes first, the banner leaving or the review opening. If the review
    // opened over the banner, the banner would still be found and the next check would fail.
    runUntil([&] { return !isBannerSeen() || isOpen(ModalIds::LOOTING_SKIN_REVIEW); });
    EXPECT_FALSE(isBannerSeen()) << "one comes after the other";
    waitFor("_tierObject");
    EXPECT_FALSE(find("_reviewObject"));
    waitFor("_reviewObject");
    press("ui-modal-looting-skin-review/_closeButton");
    picture("skin-review");
    EXPECT_TRUE(isOpen(ModalIds::LOOTING_SKIN_REVIEW)) << "the first second can't be tapped away";
    // Nothing is pressed any more: the review has to close by itself within the limit.
    runUntil([] { return !isOpen(ModalIds::LOOTING_SKIN_REVIEW); }, 4);
    settle();

    // One piece for each of the six slots: gear 1001 to 6001 and the matching skins 1011 to 6011,
    // which make up the set counted as 6/6 below.
    for (int slot = 1; slot <= 6; ++slot) {
        looting().AddLootingEquipment(looting().CreateNewLootingEquipmentData(slot * 1000 + 1, 9, RarityType::Rare, 1));
        looting().AddSkins(slot * 1000 + 11, 1);
    }
    run(0.5f);
    const float before = power();
    press("_skinSetsButtons[0]");
    EXPECT_EQ(find("ui-modal-looting-skin-sets/_scroller")->get<BaseUnlimitedScroller>()->RowCount(), 10);
    EXPECT_EQ(text("ui-control-looting-skin-set/_ownedText"), "6/6");
    picture("skin-sets");
    press("ui-control-looting-skin-set");
    press("_quickEquipButton");
    // Once the whole set is worn there is nothing left to equip, so the button no longer takes
    // taps.
    EXPECT_FALSE(takesTaps("_quickEquipButton"));
    picture("skin-set");
    const std::string wholeSet = text("ui-sheet-looting-skin-set-stat/_powerText");
    // Another toggle has to show another power than the one read for the whole set.
    press("ui-modal-looting-skin-set-info/_toggles[2]");
    EXPECT_NE(text("ui-sheet-looting-skin-set-stat/_powerText"), wholeSet);
    EXPECT_GT(power(), before);
    press("_skinControls[2]");
    picture("skin-info");
    const std::string hat = text("ui-modal-looting-skin-info/_slotTypeText");
    press("_setInfoButton");
    press("_skinControls[0]");
    EXPECT_NE(text("ui-modal-looting-skin-info/_slotTypeText"), hat) << "another piece, above the first one";
    restart();
    EXPECT_EQ(looting().GetCurrentSetsSkin().at(0).EquipmentIds.size(), 6u);
}

// Covers the lists of skins by slot and by tier, and then the review of a skin that is already
// owned.
TEST_F(Collections, SkinsAreListedBySlotAndTierAndADuplicateShowsItsCoins) {
    looting().AddSkins(3011, 1);
    open(ModalIds::LOOTING_SKIN_GLOSSARY, engine::make<LootingSkinTypeInfoModalData>(LootingEquipmentCostumeType::Hat));
    picture("skin-gallery");
    EXPECT_FALSE(find("_ownedScroller/_lockObject"));
    EXPECT_TRUE(find("_notOwnedScroller/_lockObject"));
    // Added while the gallery is open, so the count has to follow the data without the window
    // being opened again.
    looting().AddSkins(3012, 1);
    run(0.1f);
    EXPECT_EQ(text("_ownedText"), "Skins: 2/12") << "auto-loot goes on beneath the window";
    closeWindows();
    open(ModalIds::LOOTING_SKIN_TIER_INFO, engine::make<LootingSkinTierInfoModalData>(SkinTierType::SSS));
    picture("skin-tier");
    press("ui-control-looting-skin");
    EXPECT_EQ(text("ui-modal-looting-skin-info/_tierNameText"), "Supreme Super Style");
    press("_guideButton");
    EXPECT_TRUE(isOpen(ModalIds::MONEY_GUIDE));
    closeWindows();

    open(ModalIds::LOOTING_SKIN_REVIEW, engine::make<LootingSkinReviewModalData>(12, true, 3011));
    waitFor("_duplicateCoinItem");
    picture("skin-again");
    // Covers the review with another window and lets more time pass than its countdown needs. The
    // upper window must survive, and the review must go soon after it is on top again.
    open(ModalIds::LOOTING_SKIN_SETS);
    run(4.5f);
    EXPECT_TRUE(isOpen(ModalIds::LOOTING_SKIN_SETS)) << "the countdown closes only its own window";
    goBack();
    runUntil([] { return !isOpen(ModalIds::LOOTING_SKIN_REVIEW); }, 1);
}

// Follows one pet from the chest to its highest level. Bones are counted against the experience
// gained, and the last part sets a pet to the end of its growth to see the other message of the
// same button.
TEST_F(Collections, APetIsDrawnEquippedAndFed) {
    arriveAtTheCollections();
    setOwned(MoneyType::PetTicket, 15);
    // Seven draws are stored together with an empty reset time, which belongs to a past week. The
    // text must therefore start from 40 again and show 39 after the single draw below.
    saved().LootingPetChestEpicItemDrawNumber = 7;
    saved().LootingPetChestEpicItemLastResetTime = {};
    run(0.2f);
    EXPECT_EQ(dotOn("_openPetButton"), 1);
    press("_openPetButton");
    EXPECT_NE(text("_descriptionText").find(">40<"), std::string::npos) << "the count of an old week is gone at once";
    picture("pet-chests");
    press("_chestCards[1]/_infoButton");
    EXPECT_EQ(text("_rateLines[0]/_rateText"), "45%");
    picture("pet-rates");
    // One draw costs 4 tickets, so 15 become 11; a second charge would leave 7.
    pressTwice("_buyButton");
    EXPECT_EQ(owned(MoneyType::PetTicket), 11);
    runUntil([] { return looting().GetLootingPetsData().size() == 1; });
    seeTheBoxThrough();
    goBack();
    EXPECT_NE(text("_descriptionText").find(">39<"), std::string::npos);
    goBack();

    const float before = power();
    press("_openPetButton");
    press("_equipButton");
    EXPECT_TRUE(find("_lootingPetShowcaseControl"));
    // Just too few for a small feeding, so the press opens a further window instead of feeding.
    setOwned(MoneyType::PetBone, 29);
    press("_smallFeedButton");
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 3) << "led to more bones";
    goBack();
    setOwned(MoneyType::PetBone, 100'000);
    const auto pet = looting().GetEquippedLootingPetData();
    // Taken before the large feedings, so that the bones spent can be compared with the experience
    // gained since: one bone is one point, and nothing is lost when the last feeding reaches the
    // highest level.
    const int expBefore = looting().GetTotalExpFeededCount(pet);
    press("_largeFeedButton");
    EXPECT_GT(pet->Level, 1);
    EXPECT_EQ(text("_levelPop"), std::to_string(pet->Level));
    // Feeds until the max button takes the place of feeding; the bound of 100 keeps the loop
    // finite.
    for (int feeds = 0; feeds < 100 && !find("_maxButton"); ++feeds) press("_largeFeedButton");
    EXPECT_EQ(text("ui-modal-looting-pet/_expBar"), "Max");
    press("_maxButton");
    EXPECT_EQ(lastToast, "Fuse this pet to raise its highest level.");
    EXPECT_EQ(owned(MoneyType::PetBone), 100'000 - (looting().GetTotalExpFeededCount(pet) - expBefore));
    EXPECT_GT(power(), before);
    looting().CreateNewLootingPetData(pet->Id, pet->RarityType, pet->Stars + 1);
    press("ui-control-looting-pet#0");
    EXPECT_FALSE(find("_equipBadge")) << "it is rarer, but was never fed";
    const int level = pet->Level;
    restart();
    EXPECT_EQ(looting().GetEquippedLootingPetData()->Level, level);

    // Fetched anew, since the restart has loaded the data again and the pointer from before it
    // must not be used for changes.
    const auto finest = looting().GetEquippedLootingPetData();
    finest->RarityType = RarityType::Mythic;
    finest->Stars = 2;
    finest->Level = 1000;
    open(ModalIds::LOOTING_PET);
    press("_maxButton");
    EXPECT_EQ(lastToast, "Max Lv.1000") << "no advice to fuse what can't be fused";
}

// Ten pets are made, three epic and seven common, and their uids run from 1 to 10 in that order.
// Three pets become one in a fusion, so the count falls by two each time: 10, then 8 by hand, then
// 4 after two automatic fusions.
TEST_F(Collections, PetsAreFusedByHandAndAllAtOnce) {
    for (int id = 1; id <= 3; ++id) looting().CreateNewLootingPetData(id, RarityType::Epic, 1);
    for (int id = 4; id <= 10; ++id) looting().CreateNewLootingPetData(id, RarityType::Common, 1);
    // Feeds the three that will be fused, so that the level of the result can show that what they
    // were given is not lost.
    for (int uid = 1; uid <= 3; ++uid) looting().FeedPet(uid, 60);
    open(ModalIds::LOOTING_PET);
    EXPECT_TRUE(find("_fuseBadge"));
    picture("pets");
    press("_fuseButton");
    press("ui-control-looting-fused-pet#1");
    press("ui-control-looting-fused-pet#2");
    // Takes one material out again. With a single material left the fusion must not be possible
    // until the cell is pressed once more.
    press("_materials[0]");
    EXPECT_FALSE(takesTaps("ui-modal-looting-pet-fuse/_fuseButton"));
    press("ui-control-looting-fused-pet#1");
    EXPECT_EQ(text("ui-modal-looting-pet-fuse/_rarityUnlockControls[0]/_nowText"), "+0%");
    // Kept to compare the level shown beforehand with the one the fused pet really gets.
    const std::string promised = text("_fusedLevelText");
    picture("pet-fuse");
    pressTwice("ui-modal-looting-pet-fuse/_fuseButton");
    waitFor("ui-modal-looting-pet-fuse-present");
    EXPECT_EQ(looting().GetLootingPetsData().size(), 8u);
    // A moment in the middle of the show: the first material has arrived and the second is still
    // on its way.
    run(1.2f);
    EXPECT_FALSE(find("_materials[0]/_flyer"));
    EXPECT_TRUE(find("_materials[1]/_flyer"));
    EXPECT_FALSE(find("_main/_faceStars[1]")) << "the new star shows only at the end";
    waitFor("_closeButton");
    EXPECT_TRUE(find("_main/_faceStars[1]"));
    const auto pets = looting().GetLootingPetsData().items();
    // The fused pet is the only one with two stars, as all ten were made with one.
    const auto fused = std::ranges::find(pets, 2, [](const auto& pet) { return pet->Stars; });
    ASSERT_NE(fused, pets.end());
    EXPECT_GT((*fused)->Level, 3);
    EXPECT_EQ(promised, "Lv." + std::to_string((*fused)->Level));
    picture("pet-fused");
    press("_closeButton");

    // The first common pet is locked, and the chosen one is used up.
    press("ui-control-looting-pet#2");
    press("_lockToggle");
    press("ui-control-looting-pet#4");
    const std::string usedUp = text("_nameText");
    press("_autoFuseButton");
    picture("pet-auto-fuse");
    // Of seven common pets the locked one stays out, which leaves six, or two fusions. The second
    // click must not start another round.
    pressTwice("_autofuseButton");
    run(0.5f);
    EXPECT_EQ(find("ui-modal-received-fused-pet-items/_container")->childCount(), 2u);
    picture("pet-received");
    press("_closeButton");
    // The pet that was selected has been consumed, so the window must have moved on to another
    // one.
    EXPECT_NE(text("_nameText"), usedUp);
    EXPECT_FALSE(takesTaps("_autoFuseButton"));
    restart();
    EXPECT_EQ(looting().GetLootingPetsData().size(), 4u);
    EXPECT_TRUE(looting().GetLootingPetData(4)->IsFuseLocked);
}

// The equipped pet is used as a material for another. Its bonus and its figure on the road must
// both go, and the fused pet does not take its place by itself.
TEST_F(Collections, APetThatIsFusedAwayLeavesTheRoadAndTakesItsPowerAlong) {
    const float alone = power();
    for (int id = 1; id <= 3; ++id) looting().CreateNewLootingPetData(id, RarityType::Epic, 1);
    looting().EquipLootingPet(2);
    run(0.2f);
    ASSERT_GT(power(), alone);
    ASSERT_TRUE(looting().FusePet(1, 2, 3, RarityType::Epic, 2, true));
    run(0.2f);
    // Compared for equality, because nothing but the pet has changed since the first reading.
    EXPECT_EQ(power(), alone);
    EXPECT_LT(Get<LootingPVPArenaEntitiesManager>().HeroBridge->BattlePet()->Id, 1);
}

// Checks that the list builds cells only for what is in view, however long it is. 2000 pets in 400
// rows make five to a row, and no more than 30 cells may exist at a time.
TEST_F(Collections, TwoThousandPetsCostNoMoreCellsThanAreSeen) {
    // i % 2 picks the rarity and i / 2 % 2 the stars, so four kinds of 500 pets each arise.
    for (int i = 0; i < 2000; ++i) looting().CreateNewLootingPetData(1 + i % 17, RarityType(1 + i % 2), 1 + i / 2 % 2);
    open(ModalIds::LOOTING_PET);
    const auto list = find("_scroller")->get<BaseUnlimitedScroller>();
    EXPECT_EQ(list->RowCount(), 400);
    // Steps of 111 end at 1998, close enough to the end for the last cell, 1999, to be built as
    // well.
    for (int index = 0; index < 2000; index += 111) {
        list->JumpTo(index);
        run(0.02f);
        EXPECT_LE(list->CurrentCells().size(), 30u);
    }
    EXPECT_EQ(list->CurrentCells().back().number, 1999);
    press("_autoFuseButton");
    press("_autofuseButton");
    // Each kind of 500 holds 166 groups of three, and each group loses two pets: 2000 - 4 * 166 *
    // 2 = 672. The new pets are not fused again in the same round.
    EXPECT_EQ(looting().GetLootingPetsData().size(), 2000u - 4 * 166 * 2);
    press("_closeButton");
}

// Takes a flag through levels, purchase and rarity, and checks the price at each of these steps.
TEST_F(Collections, FlagsRiseByThreadAndAreBoughtOnce) {
    goToStage(1, 7);
    unlock(UnlockFeatureType::Flag);
    enterLooting();
    const float before = power();
    setOwned(MoneyType::Thread, 10'000);
    run(0.2f);
    EXPECT_EQ(dotOn("_openFlagButton"), 2);
    press("_openFlagButton");
    press("_equipButton");
    EXPECT_TRUE(find("_lootingFlagShowcaseControl"));
    press("_levelUpButton");
    EXPECT_EQ(owned(MoneyType::Thread), 10'000 - 9);
    EXPECT_GT(power(), before);

    // Twice the price of 400, so that a second charge by the double click would be affordable and
    // would show as 0.
    setOwned(MoneyType::Gem, 800);
    press("_flagControls[6]");
    picture("flag-info");
    pressTwice("_unlockButton");
    EXPECT_EQ(owned(MoneyType::Gem), 400);
    EXPECT_EQ(text("ui-modal-looting-flag/_nameText"), "Red Banner");
    // The first press on this cell led to the purchase and left the old flag selected; now that
    // the flag is owned, the same press selects it.
    press("_flagControls[6]");
    EXPECT_EQ(text("ui-modal-looting-flag/_nameText"), "Jolly Roger");
    picture("flags");
    press("_equipButton");
    press("_tierBuffInfoButton");
    picture("flag-tier");
    goBack();

    // The flag is at level 2 after the earlier press, so eight more bring it to 10, where the
    // button disappears.
    for (int level = 3; level <= 10; ++level) press("_levelUpButton");
    EXPECT_FALSE(find("_levelUpButton"));
    looting().UpgradeLootingFlag(10, RarityType::Rare, 2);
    // More than enough gold thread, so what blocks the button can only be the world the player has
    // reached.
    setOwned(MoneyType::GoldThread, 100);
    EXPECT_FALSE(takesTaps("_rarityUpButton"));
    EXPECT_NE(text("_warningText").find("(3-1)"), std::string::npos);
    picture("flag-far");
    // World 4 lies past the stage named in the warning. The 12 gold thread are exactly the price,
    // hence the 0 below.
    player().PlayerData->World()->CurrentWorldId = 4;
    setOwned(MoneyType::GoldThread, 12);
    press("_rarityUpButton");
    EXPECT_EQ(owned(MoneyType::GoldThread), 0);
    // Put back before the restart, so that the game does not load with a world the player has not
    // played to.
    player().PlayerData->World()->CurrentWorldId = 1;
    restart();
    EXPECT_EQ(looting().EquippedFlagId(), 7);
    EXPECT_EQ(looting().FlagRarity(), RarityType::Epic);
}

// The offer for flag 7 must ignore flag 6, which arrives first, and close by itself once flag 7 is
// owned.
TEST_F(Collections, AFlagThatAPackBringsIsNoLongerForSale) {
    open(ModalIds::LOOTING_FLAG_INFO, engine::make<LootingFlagModalData>(7));
    give(ResourceId(ResourceType::Flag, 6));
    settle();
    EXPECT_TRUE(find("_unlockButton"));
    give(ResourceId(ResourceType::Flag, 7));
    settle();
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_FLAG_INFO));
}

// Goes through the chest, its level-up, the ad, enhancing, and switching items when the four slots
// are full. The chest's level and experience are set by hand so that the second big draw, and not
// the first, completes the level.
TEST_F(Collections, TacticalItemsAreDrawnEnhancedAndSwitched) {
    arriveAtTheCollections();
    const float before = power();
    setOwned(MoneyType::TacticalTicket, 400);
    saved().LootingTacticalChestLevel = 4;
    saved().LootingTacticalChestLevelExp = 20;
    press("_openTacticalButton");
    EXPECT_FALSE(find("_equipButton"));
    press("_equipmentInUsedControls[0]");  // nothing can go there yet
    picture("tactical-chest");
    // A big draw costs 80 tickets and brings 20 items. Each item counts as one point, so 20 become
    // the 40/56 checked below, and a second charge would leave 240.
    pressTwice("_bigDrawButton");
    EXPECT_EQ(owned(MoneyType::TacticalTicket), 320);
    run(0.7f);
    // Items appear one after another; the close button below then skips ahead to all 20.
    EXPECT_LT(find("Modals/_container")->childCount(), 6u);
    press("_closeButton");
    waitFor("_okeyButton");
    EXPECT_EQ(find("Modals/_container")->childCount(), 20u);
    picture("tactical-drawn");
    press("_okeyButton");
    EXPECT_EQ(text("ui-modal-looting-tactical-chest/_expBar"), "40/56");

    // Another 20 points make 60, more than the 56 needed, so the chest reaches level 5.
    press("_bigDrawButton");
    waitFor("_okeyButton");
    goBack();
    // The old level is still shown at first and changes only while the level-up plays.
    EXPECT_EQ(text("_chestLevelText"), "4");
    run(1);
    picture("tactical-level-up");
    runUntil([] { return text("_chestLevelText") == "5"; }, 2);
    open(ModalIds::SETTINGS);
    run(4);
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_TACTICAL_CHEST_INFO)) << "it waits for what lies above";
    goBack();
    waitFor("ui-modal-looting-tactical-chest-info/_closeBtn");
    picture("tactical-rates");
    // The new level has a seventh line of rates that the level before it lacks.
    EXPECT_TRUE(find("_rateLines[6]"));
    press("_previousButton");
    EXPECT_FALSE(find("_rateLines[6]"));
    goBack();
    press("_adsInfoButton");
    picture("tactical-ads");
    goBack();
    watchAd("_adsButton");
    waitFor("_okeyButton");
    EXPECT_EQ(find("Modals/_container")->childCount(), 3u);
    press("_okeyButton");
    goBackTo(ModalIds::LOOTING_TACTICAL_CHEST);
    EXPECT_FALSE(takesTaps("_adsButton"));
    EXPECT_TRUE(find("_adsTimeText"));
    goBack();

    // Item 1 is given twice, which makes sure that it can be enhanced.
    looting().AddLootingTacticalEquipments({1, 1, 2, 3, 4, 5});
    press("_selectedItemEnhanceButton");
    EXPECT_GT(looting().TryGetLootingTacticalEquipmentData(1)->Level, 1);
    EXPECT_EQ(dotOn("_enhanceAllButton"), 2);
    press("_enhanceAllButton");
    waitFor("_okeyButton");
    picture("tactical-enhanced");
    press("_okeyButton");
    EXPECT_FALSE(takesTaps("_enhanceAllButton"));
    // Four items fill the slots. The fifth finds none free, so its cell is raised and waits for
    // the player to choose the slot it takes over.
    for (int item = 1; item <= 5; ++item) {
        press("ui-control-looting-tactical-equipment#" + std::to_string(item));
        if (item == 5) picture("tactical");
        doubleTap("_equipButton");
        settle();
    }
    EXPECT_TRUE(isRaised("ui-control-looting-tactical-equipment#5"));
    picture("tactical-switch");
    press("_equipmentInUsedControls[2]");
    EXPECT_EQ(looting().TryGetEquippedLootingTacticalEquipmentData(2)->Id, 5);
    EXPECT_GT(power(), before);

    // Starts another switch and leaves the window without choosing a slot. When it opens again,
    // nothing may be left of the switch, and item 3 must not be in use after the restart.
    press("ui-control-looting-tactical-equipment#3");
    press("_equipButton");
    goBack();
    press("_openTacticalButton");
    EXPECT_FALSE(find("_stopSwitchingItemSupportedButton"));
    EXPECT_FALSE(isRaised("_equipmentInUsedControls[0]"));
    press("_unequipButton");
    press("_equipmentInUsedControls[0]");
    EXPECT_TRUE(looting().IsTacticalEquipped(1));
    EXPECT_TRUE(text("_inUsedEffectText").ends_with(" (Max 8%)"));
    restart();
    EXPECT_TRUE(looting().IsTacticalEquipped(5));
    EXPECT_FALSE(looting().IsTacticalEquipped(3));
}

// Which item a free slot takes depends on whether the player has picked one. Item 1 is shown when
// the window opens, but that is no choice, so the slot takes item 2, the one with the highest
// level.
TEST_F(Collections, AFreeTacticalSlotTakesTheMarkedItemUnlessThePlayerChoseOne) {
    // The result is dereferenced at once, so ask only about a slot that should be filled.
    const auto inSlot = [](uint8_t slot) { return looting().TryGetEquippedLootingTacticalEquipmentData(slot)->Id; };
    looting().AddLootingTacticalEquipments({1, 2, 3});
    looting().TryGetLootingTacticalEquipmentData(2)->Level = 50;
    looting().TryGetLootingTacticalEquipmentData(3)->Level = 20;
    open(ModalIds::LOOTING_TACTICAL_EQUIPMENT);
    press("_equipmentInUsedControls[1]");
    EXPECT_EQ(inSlot(1), 2) << "the first one is only shown";
    // A deliberate pick beats the mark: item 1 goes in although item 3 has the higher level. The
    // next slot, pressed without a new pick, takes the marked item 3.
    press("ui-control-looting-tactical-equipment#1");
    press("_equipmentInUsedControls[0]");
    EXPECT_EQ(inSlot(0), 1);
    press("_equipmentInUsedControls[2]");
    EXPECT_EQ(inSlot(2), 3);
}

// Gives the hero something better in each collection and then does only what the marks suggest.
// For each button the dot must be 2 before and lower after, and the power must have grown.
TEST_F(Collections, MarksLeadToAllThatMakesTheHeroStronger) {
    goToStage(2, 1);
    for (int slot = 1; slot <= 6; ++slot)
        looting().AddLootingEquipment(looting().CreateNewLootingEquipmentData(slot * 1000 + 1, 9, RarityType::Rare, 1));
    looting().AddSkins({1011, 2011, 1012, 2012, 3012});
    // Six items for four slots, so the marks also have to lead to an end when some items stay
    // unused.
    looting().AddLootingTacticalEquipments({1, 2, 3, 4, 5, 6});
    looting().CreateNewLootingPetData(1, RarityType::Rare, 1);
    looting().AddZombie(30, 1, 1, true);
    setOwned(MoneyType::LootingTicket, 0);
    EXPECT_EQ(dotOn("modes/looting"), 2);
    enterLooting();
    for (const std::string button : {"_skinSetsButtons[0]", "_openTacticalButton", "_openPetButton", "_openFlagButton",
                                     "_zombieCollectionButton"}) {
        // Read from the operation and not from the scene, so the value is current without waiting
        // for a frame.
        const float before = looting().GetCombatPower();
        EXPECT_EQ(dotOn(button), 2) << button;
        press(button);
        picture("better" + button);
        followMarks();
        EXPECT_GT(looting().GetCombatPower(), before) << button;
        EXPECT_LT(dotOn(button), 2) << button;
    }
    EXPECT_EQ(looting().GetEquippedLootingTacticalEquipments().size(), 4u);
    const float dressed = looting().GetCombatPower();
    restart();
    EXPECT_EQ(looting().GetCombatPower(), dressed);
}

// The last level is taken from the table, so the test holds when levels are added.
TEST_F(Collections, TheTacticalChestSaysWhenItIsAtItsLastLevel) {
    const auto levels = finish(Get<DataConfigManager>().Load<LootingTacticalChestConfig>());
    saved().LootingTacticalChestLevel = levels->GetMaxLevel();
    open(ModalIds::LOOTING_TACTICAL_CHEST);
    picture("tactical-chest-max");
    EXPECT_EQ(text("ui-modal-looting-tactical-chest/_expBar"), "Max");
}

// Leaves the chest while something is still due: first after a draw, then during an ad. The rates
// must not open over a window that is gone, while the reward of the ad must still arrive.
TEST_F(Collections, AClosedTacticalChestOpensNoRatesAndItsAdStillPays) {
    saved().LootingTacticalChestLevelExp = 39;
    setOwned(MoneyType::TacticalTicket, 50);
    open(ModalIds::LOOTING_TACTICAL_CHEST);
    EXPECT_TRUE(find("_smallDrawDot"));
    press("_smallDrawButton");
    EXPECT_FALSE(find("_smallDrawDot"));
    goBack();
    goBack();
    run(4.5f);
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_TACTICAL_CHEST_INFO));

    open(ModalIds::LOOTING_TACTICAL_CHEST);
    EXPECT_FALSE(find("_levelUpMask"));
    tap("_adsButton");
    // Closes the window between the tap and the answer to the ad, so the reward comes when the
    // chest is no longer there to receive it.
    BaseModal<>::Close();
    answerStore();
    waitFor("_okeyButton");
    // Ten items from the small draw and three from the ad.
    EXPECT_EQ(looting().LootingTacticalChestLegendItemDrawNumber(), 13);
}

// Follows zombies from the stage rewards to the sale. The food is set to known amounts between the
// parts, so that each price or refund can be read from the balance alone.
TEST_F(Collections, AZombieIsSlottedFedSwappedAndSold) {
    goToStage(1, 6);
    // Hands out the rewards of stages 5 and 6 without playing them. Boxes are left out, since
    // their contents would disturb the counts below.
    for (const auto& stage : Get<GameplayManager>().CurrentStagesInWorldConfig())
        if (stage.stageId == 5 || stage.stageId == 6)
            for (const ResourceData& reward : stage.completeRewards)
                if (reward.resourceType != ResourceType::GachaBox) give(reward.ResourceId(), reward.resourceNumber);
    ASSERT_EQ(looting().ListLootingZombiePets().size(), 2u) << "the stages pay a common and a rare one";
    enterLooting();
    const float before = power();
    const std::string cell = "_scroller/ui-control-looting-zombie-character-item#";
    EXPECT_EQ(dotOn("_zombieCollectionButton"), 2);
    press("_zombieCollectionButton");
    // The third slot is still locked, and the message names the stage that opens it.
    press("_listEquippedCharacter[2]");
    EXPECT_NE(lastToast.find("(5-1)"), std::string::npos);
    press(cell + "1");
    press("_feedButton");
    press("_feedButton");
    // The stages paid 60 food; two feedings cost 20 and 22 and leave 18, too little for the third.
    EXPECT_EQ(owned(MoneyType::ZombieFood), 60 - 20 - 22);
    picture("zombie");
    press("_feedButton");
    EXPECT_TRUE(isOpen(ModalIds::MONEY_GUIDE)) << "led to more food";
    goBack();
    setOwned(MoneyType::ZombieFood, 100);
    pressTwice("_equipButton");
    EXPECT_EQ(text("_textAttackBuffed"), "+13.8");
    EXPECT_GT(power(), before);

    // Three copies of zombie 30 join the two from the stages, which makes five in all.
    looting().AddZombie(30, 3, 1, true);
    settle();
    picture("zombies");
    press(cell + "1");
    press("_equipButton");
    // The slot in use is raised as a target for the swap; the one beside it is not.
    EXPECT_TRUE(isRaised("_listEquippedCharacter[0]"));
    EXPECT_FALSE(isRaised("_listEquippedCharacter[1]"));
    picture("zombie-swap");
    // A raised cell would lie over any window opened later, so it must drop back while one is on
    // top.
    open(ModalIds::SETTINGS);
    EXPECT_FALSE(isRaised("_listEquippedCharacter[0]")) << "it takes the taps of a window above it";
    goBack();
    press("_listEquippedCharacter[0]");
    EXPECT_EQ(looting().TryGetEquippedLootingZombiePetData(0)->ZombieId, 30);

    setOwned(MoneyType::ZombieFood, 0);
    press(cell + "2");
    press("ui-modal-looting-zombie-info/_sellButton");
    picture("zombie-sell-one");
    pressTwice("_buttonSell");
    waitFor("ui-modal-received-items");
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_ZOMBIE_INFO));
    press("_closeButton");
    // Five zombies, less the one sold and the one in use, leave three.
    EXPECT_EQ(looting().ListLootingZombiePetsButNotEquipped().size(), 3u) << "one copy of the two is left";

    // Cleared after the first sale, so that the 51 checked after the restart come from the second
    // sale alone.
    setOwned(MoneyType::ZombieFood, 0);
    press("_sellButton");
    press("_commonFilterButton");
    press("ui-modal-looting-zombie-sell/" + cell + "2");
    EXPECT_EQ(text("_numberZombieFoodPaidBackText"), "x51");
    picture("zombie-sell");
    pressTwice("ui-modal-looting-zombie-sell/_sellButton");
    run(11);  // every document has had its turn to be saved
    killAndRestart();
    EXPECT_EQ(owned(MoneyType::ZombieFood), 51);
    EXPECT_EQ(looting().ListLootingZombiePets().size(), 2u);
}

// The world is changed only in the saved data, without playing there, because the contents of the
// chest depend on it.
TEST_F(Collections, TheBetterChestOfABossInWorldTwoHoldsAZombieAndGoldThread) {
    player().PlayerData->World()->CurrentWorldId = 2;
    open(ModalIds::FIGHT_SELECT_REWARD, engine::make<FightSelectRewardModalData>(false));
    picture("boss-chests");
    watchAd("_adsClaimButton");
    // World 2 applies while the window opens and the ad is watched, and is put back before the box
    // is seen through.
    player().PlayerData->World()->CurrentWorldId = 1;
    waitFor(ModalIds::GACHA_PRESENTING);
    seeTheBoxThrough();
    EXPECT_FALSE(isOpen(ModalIds::GACHA_PRESENTING));
    EXPECT_EQ(looting().ListLootingZombiePets().size(), 1u);
    EXPECT_EQ(owned(MoneyType::GoldThread), 1);
}

/// Nobody pays for a level, a skin or a set that brings nothing.
TEST_F(Collections, EverySkinAndEveryLevelMakesTheHeroStronger) {
    // Starts from empty totals on each call, so two results differ only by what add puts in. The
    // basic gear of 1000 and 100 gives bonuses that work by percentage something to act on.
    const auto power = [](const auto& add) {
        LootingStatTotals totals;
        totals.AddGear(1000, 100, {});
        add(totals);
        return CharacterLootingConstant::GetCombatPower(totals.Result());
    };
    // Begins with the bare gear and demands a strict rise, so a first level that brings nothing
    // fails just as a later one does.
    const auto expectGrowth = [&](const std::string& thing, int levels, const auto& add) {
        float before = power([](auto&) {});
        for (int level = 1; level <= levels; ++level) {
            const float now = power([&](LootingStatTotals& totals) { add(totals, level); });
            EXPECT_GT(now, before) << thing << ", level " << level;
            before = now;
        }
    };
    const auto name = [](const char* kind, int id) { return std::string(kind) + " " + std::to_string(id); };

    for (const auto& [id, row] : table<LootingEquipmentConfig>().map)
        expectGrowth(name("skin", id), 1, [&](auto& totals, int) { totals.AddSkin(id); });
    // Pieces count down as the level rises: 4 - pieces gives 3, 2, 1. Variant 3 is therefore the
    // weakest and 1, the strongest, comes last.
    for (const LootingSkinSetConfigItem& row : table<LootingSkinSetConfig>().items)
        expectGrowth(name("set", row.id), 3, [&](auto& totals, int pieces) { totals.AddSet(row.id, 4 - pieces); });
    // Tested both in use and merely owned, since a gadget must pay off in either case.
    for (const auto& [id, row] : table<LootingTacticalEquipmentConfig>().map)
        for (const bool isInUse : {false, true})
            expectGrowth(name("gadget", id), 50, [&](auto& totals, int at) { totals.AddTactical(id, at, isInUse); });
    for (const auto& [id, row] : table<LootingZombieConfig>().map)
        expectGrowth(name("zombie", id), table<LootingZombieRarityConfig>().GetData(row.rarity).maxLevel,
                     [&](auto& totals, int level) { totals.AddZombie(id, level); });
    // Each step of rarity and stars starts again from the bare gear, so levels are compared within
    // a step and not from one step to the next.
    for (const LootingRarityPetConfigItem& step : table<LootingRarityPetConfig>().items)
        expectGrowth(name("pet of step", step.id), step.maxLevel,
                     [&](auto& totals, int level) { totals.AddPet(step.rarityType, step.star, level, {}); });
    for (const LootingRarityFlagConfigItem& step : table<LootingRarityFlagConfig>().items)
        expectGrowth(name("flag of step", step.id), int(step.levelConfigItems.size()),
                     [&](auto& totals, int level) { totals.AddFlag(1, step.rarity, step.star, level); });
    for (const auto& [id, row] : table<CharacterConfig>().map)
        if (row.canCollect)
            expectGrowth(name("survivor", id), 50, [&](auto& totals, int at) { totals.AddSurvivors({{id, at}}); });
}

// Braces or underscores left in the text would mean a placeholder that was not filled in.
TEST_F(Collections, EveryKindOfZombieTellsItsSkillInNumbers) {
    for (int id = 1; id <= 10; ++id) {
        open(ModalIds::LOOTING_ZOMBIE_INFO, engine::make<ZombieDetailModalData>(0, id, 7, true));
        EXPECT_EQ(text("_skillText").find_first_of("{_"), std::string::npos) << text("_skillText");
        EXPECT_EQ(bool(find("_unlockMarker")), id > 1);
        EXPECT_FALSE(find("_feedButton"));
        // Closed in each turn, so that the lookups of the next one cannot find controls of this
        // window.
        closeWindows();
    }
}

}  // namespace
}  // namespace Runtime
