/*
 * Plays through the windows for costumes and pets as a player would and checks the wardrobe behind
 * them. A test usually fills the wardrobe directly, opens a window, presses its buttons, and
 * compares worn gear, number of copies and gold per second with what they were before. The gold
 * per second serves as the common measure of whether gear counts. Some tests restart or reload the
 * game in between, and some keep pictures of the windows.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/pets/PetControls.h"
#include "characters/ui/workshop/TierUpData.h"
#include "core/assets/PoolManager.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "engine/windows/SheetContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

constexpr int CAP = 1001, SUN_HAT = 1002, HELMET = 1003, CROWN = 1005, ARMY_HELMET = 1006, SUNGLASSES = 1101,
              GOLDEN_SUIT = 2005;

class CostumeWindows : public FeatureTest {
protected:
    CostumeWindows() { unlock(UnlockFeatureType::Equipments); }

    // Returns the stack that the copies went into. Tests take its CostumeUid to wear it or change
    // it in place.
    static Ref<PlayerCostumeData> add(int costumeId, int number = 1, int level = 1) {
        return Wardrobe().AddEquipment(costumeId, number, level, true);
    }
    static void addBlueprint(int costumeId) { Wardrobe().AddBlueprint(costumeId, true); }
    static Ref<PlayerCostumeData> wornHat() { return Wardrobe().TryGetEquippedData(CostumePositionType::Hat); }
    // Adds up the copies in all stacks, worn ones included, so the result stays the same when a
    // stack is split or joined.
    static int copies() {
        int number = 0;
        for (const auto& stack : Wardrobe().GetAllEquipments()) number += stack->Number;
        return number;
    }
    static BigInt profit() { return Get<GameplayManager>().CalculateGoldGainInSecond(); }
    static bool isOn(const std::string& button) { return find(button)->get<Button>()->interactable; }

    void openWardrobe() {
        press("modes/character/_entryBtn");
        waitFor("ui-sheet-equipment");
    }
    void openItem(int place) { press(formatText("ui-sheet-equipment/ui-control-equipment#{0}", place)); }
    void pick(const std::string& cell, int place) { press(formatText("{0}#{1}", cell, place)); }
    // Waits half a second first so the window comes to rest. A picture of something in motion has
    // to call savePicture itself.
    void picture(const std::string& name) {
        run(0.5f);
        savePicture(name);
    }
};

TEST_F(CostumeWindows, GearIsWornAndUpgradedAndEarnsMoreAlsoAfterARestart) {
    add(CROWN);
    add(CAP, 5);
    add(HELMET, 3);
    add(GOLDEN_SUIT);
    addBlueprint(HELMET);
    // The gain without any gear worn, which has to come back exactly when everything is taken off.
    const BigInt bare = profit();
    EXPECT_EQ(dotOn("modes/character"), 2);
    openWardrobe();
    EXPECT_EQ(dotOn("_toggles[0]"), 2) << "he wears no hat yet";
    EXPECT_EQ(dotOn("_toggles[1]"), 2);

    openItem(1);
    picture("costume-info");
    EXPECT_EQ(text("ui-control-character-stat-item/_valueText"), "+6%");
    press("_equipButton");
    ASSERT_EQ(wornHat()->CostumeId, CROWN);
    EXPECT_EQ(dotOn("_toggles[0]"), 0);
    EXPECT_EQ(text("_goldProfitText"), "+37%");
    const BigInt dressed = profit();
    EXPECT_GT(dressed, bare);
    picture("costume-wardrobe");
    press("ui-modal-character/_infoButton");
    EXPECT_EQ(text("ui-control-character-stat-item#2/_valueText"), "+6%");
    picture("costume-stats");
    press("ui-modal-character-stat-info/_closeButton");

    // The frame leads back to its page.
    press("_toggles[1]");
    press("_holders[0]");
    waitFor("ui-modal-equipment-info");
    press("ui-modal-equipment-info/_upgradeButton");
    // Nothing is picked yet, so there is nothing to upgrade with.
    EXPECT_FALSE(isOn("ui-modal-equipment-upgrade/_upgradeButton"));
    press("_filterButtons[1]");
    pick("ui-control-equipment-upgrade", 6);
    picture("costume-upgrade");
    // Read before the last filter button is pressed: it still says Lv.1, while everything given in
    // the end reaches Lv.2.
    const std::string promised = text("_nextLevelText");
    press("_filterButtons[0]");
    press("ui-modal-equipment-upgrade/_upgradeButton");
    // Ten pieces were added, and only the crown and the suit are left: the five caps and three
    // helmets are used up.
    EXPECT_EQ(copies(), 2);
    // 54 + 6 + 25 = 85.
    EXPECT_EQ(wornHat()->CurrentExp, 3 * 18 + 6 + 5 * 5);
    EXPECT_EQ(text("ui-modal-equipment-upgrade/_currentLevelText"), "Lv.2");
    EXPECT_EQ(promised, "Lv.1");
    const BigInt upgraded = profit();
    EXPECT_GT(upgraded, dressed);

    restart();
    closeWindows();
    // After a restart the gain is worked out from the save, so level and worn gear must both have
    // been kept.
    EXPECT_EQ(profit(), upgraded);
    openWardrobe();
    press("_holders[0]");
    press("_unequipButton");
    // The experience stays with the crown, but earns nothing while it isn't worn.
    EXPECT_EQ(profit(), bare);
    pressBack();
    waitFor("modes/character/_entryBtn");
}

TEST_F(CostumeWindows, ATalentLastsAsLongAsItIsWorn) {
    add(SUNGLASSES);
    EXPECT_EQ(text("_boostDurationText"), "+5m");
    openWardrobe();
    openItem(1);
    EXPECT_EQ(text("ui-control-character-stat-item/_nameText"), "Length of the ad boost");
    press("_equipButton");
    restart();
    closeWindows();
    // One minute more, and still there after the restart. Taking the glasses off below works
    // without one.
    EXPECT_EQ(text("_boostDurationText"), "+6m");
    openWardrobe();
    press("_holders[0]");
    press("_unequipButton");
    closeWindows();
    EXPECT_EQ(text("_boostDurationText"), "+5m");
}

TEST_F(CostumeWindows, WhatABoxGivesCanBeWorn) {
    const BigInt bare = profit();
    setOwned(MoneyType::Gem, 20);
    openWardrobe();
    press("_guideButton");
    picture("costume-guide");
    press("_goToButton");
    waitFor(ModalIds::CHEST_STORAGE);
    press("ui-control-chest-storage-gacha-item#1");
    press("_buyOneButton");
    waitFor("_openButton");
    closeWindows();
    EXPECT_EQ(dotOn("modes/character"), 2);

    openWardrobe();
    // What the box gives isn't known beforehand, so the pages are searched until one shows a
    // piece. The first page is already open, hence the start at 1.
    for (int tab = 1; tab < 4 && !find("ui-control-equipment"); ++tab) {
        press(formatText("_toggles[{0}]", tab));
        run(0.2f);
    }
    openItem(1);
    press("_equipButton");
    const BigInt dressed = profit();
    EXPECT_GT(dressed, bare);
    restart();
    EXPECT_EQ(profit(), dressed);
}

TEST_F(CostumeWindows, WhatJoinsAnOlderStackAsItIsTakenOffEarnsNoMore) {
    const BigInt bare = profit();
    const int64_t older = add(CROWN, 3)->CostumeUid;
    Wardrobe().Equip(older);
    // Wearing the spare copies in turn moves what is worn away from the first stack.
    for (const auto& spare : Wardrobe().GetEquipmentsButNotEquipped(CROWN)) Wardrobe().Equip(spare->CostumeUid);
    const int64_t worn = wornHat()->CostumeUid;
    // If the same stack were still worn, taking it off would join nothing and the test would prove
    // nothing.
    ASSERT_NE(worn, older);
    EXPECT_GT(profit(), bare);
    Wardrobe().UnEquip(worn, false, true);
    EXPECT_EQ(copies(), 3);
    EXPECT_EQ(profit(), bare);
}

TEST_F(CostumeWindows, WhatIsPickedStaysPickedWhenMoreArrives) {
    Wardrobe().Equip(add(CROWN)->CostumeUid);
    add(CAP, 3);
    openWardrobe();
    press("_holders[0]");
    press("ui-modal-equipment-info/_upgradeButton");
    // The list holds three caps, and the second and third are picked. The two helmets then come
    // before them, so the picked ones move to places 4 and 5.
    pick("ui-control-equipment-upgrade", 2);
    pick("ui-control-equipment-upgrade", 3);
    add(HELMET, 2);  // it is listed before them
    run(0.5f);
    EXPECT_TRUE(find("ui-control-equipment-upgrade#5"));
    press("ui-modal-equipment-upgrade/_upgradeButton");
    // Had the pick been kept by place, helmets would be gone instead. One cap and two helmets are
    // left, so there is no fourth cell.
    EXPECT_EQ(Wardrobe().CountCopiesForForge(CAP, true), 1);
    EXPECT_EQ(Wardrobe().CountCopiesForForge(HELMET, true), 2);
    EXPECT_FALSE(isOn("ui-modal-equipment-upgrade/_upgradeButton"));
    EXPECT_FALSE(find("ui-control-equipment-upgrade#4"));
}

TEST_F(CostumeWindows, TheLastLevelIsPaidOnce) {
    add(CAP, 1, 9);
    add(ARMY_HELMET, 3);
    open(ModalIds::EQUIPMENT_UPGRADE, make<EquipmentUpgradeModalData>(1, CAP));
    pick("ui-control-equipment-upgrade", 1);
    EXPECT_EQ(text("_nextLevelText"), "Lv.10");
    const Ref<Button> confirm = find("ui-modal-equipment-upgrade/_upgradeButton")->get<Button>();
    // Called directly, so no frame passes between the two clicks and the second comes before the
    // window has closed.
    confirm->onClick();
    confirm->onClick();
    settle();
    // One cap and three army helmets make four pieces, and only one of them may be spent.
    EXPECT_EQ(copies(), 3);
    EXPECT_FALSE(find("ui-modal-equipment-upgrade"));
}

TEST_F(CostumeWindows, AForgeTakesOnlyPlainSpareCopies) {
    add(ARMY_HELMET)->Stars = 1;
    // One of these two is worn. With the starred one that makes three copies, but only a single
    // plain spare, which is too few for the forge.
    Wardrobe().Equip(add(ARMY_HELMET, 2)->CostumeUid);
    addBlueprint(CAP);  // leads nowhere, and must not hide the other
    addBlueprint(CROWN);
    openWardrobe();
    EXPECT_EQ(dotOn("_toggles[0]"), 2);
    press("ui-control-blueprint");
    EXPECT_FALSE(isOn("_forgeButton"));
    EXPECT_TRUE(find("_equippedWarning"));
    picture("costume-forge");
    press("ui-modal-equipment-forge/_closeButton");

    press("_holders[0]");
    press("_unequipButton");
    press("ui-control-blueprint");
    // The tap is still under way when the forge button is pressed, so both fingers act at nearly
    // the same time.
    const engine::Task<> otherFinger = engine::finger::tap("ui-modal-equipment-forge/_infoButton");
    step();
    press("_forgeButton");
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1) << "neither the recipe nor what the other finger opened";
    EXPECT_TRUE(Wardrobe().HasCostume(CROWN));
    // Of three army helmets the two plain ones became a crown, so the crown and the starred helmet
    // are left.
    ASSERT_EQ(copies(), 2);
    EXPECT_EQ(Wardrobe().GetEquipmentsButNotEquipped(ARMY_HELMET).at(0)->Stars, 1);
    EXPECT_EQ(dotOn("modes/character"), 0);
}

TEST_F(CostumeWindows, CopiesFlyIntoTheNextTier) {
    Wardrobe().Equip(add(SUN_HAT, 2)->CostumeUid);
    add(CAP, 2);
    const BigInt before = profit();
    openWardrobe();
    press("_holders[0]");
    press("ui-modal-equipment-info/_tierUpButton");
    pick("ui-control-equipment-tier-up", 2);
    // Gives the first pick back. The next pick makes it one again, which is why the button stays
    // off until a second material is added.
    press("_inUsedControls[0]");
    pick("ui-control-equipment-tier-up", 1);
    picture("costume-tier-up");
    EXPECT_FALSE(isOn("ui-modal-equipment-tier-up/_tierUpButton"));
    pick("ui-control-equipment-tier-up", 3);
    press("ui-modal-equipment-tier-up/_tierUpButton");
    waitFor("ui-modal-equipment-tier-up-presenting");
    EXPECT_EQ(wornHat()->Stars, 1);
    // Two hats and two caps were there, and two of the four were used as materials.
    EXPECT_EQ(copies(), 2);
    EXPECT_GT(profit(), before);

    const Ref<Object> first = find("_materialControls[0]/_controlContainer");
    const float start = first->position().y;
    // Stops in the middle of the flight, when the first material has already risen and the window
    // can't be closed yet.
    run(0.84f);
    EXPECT_GT(first->position().y, start);
    savePicture("costume-tier-up-flight");
    EXPECT_FALSE(find("ui-modal-equipment-tier-up-presenting/_closeButton"));
    waitFor("ui-modal-equipment-tier-up-presenting/_closeButton");
    picture("costume-tier-up-done");
    press("ui-modal-equipment-tier-up-presenting/_closeButton");
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1);

    // The list of boosts only shows it, but as it is now.
    open(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(SUN_HAT, wornHat()->CostumeUid, true, 2));
    EXPECT_EQ(text("_levelLimitText"), "Lv.2/15");
    EXPECT_FALSE(find("ui-modal-equipment-info/_unequipButton"));
}

TEST_F(CostumeWindows, WhoIsLoadedAfterTheTapKeepsWhatHeHas) {
    const auto tierUp = make<EquipmentTierUpPresentingModalData>();
    tierUp->main = add(SUN_HAT);
    // Both materials point to the same stack of two caps.
    tierUp->materials.assign(2, add(CAP, 2));
    player().Save(true, false);
    // The request still holds records from before the reload, so showing it must change nothing:
    // one hat and two caps stay.
    finish(DataUtils::ReloadGame());
    engine::run(UIManager::ShowWhenIdle(ModalIds::EQUIPMENT_TIER_UP_PRESENTING, tierUp));
    run(1);
    EXPECT_FALSE(find("ui-modal-equipment-tier-up-presenting"));
    EXPECT_EQ(copies(), 3);
}

TEST_F(CostumeWindows, ANewRarityLeavesNoGapInTheExperience) {
    const Ref<PlayerCostumeData> cap = add(CAP, 3, 20);
    cap->Stars = 2;
    // No materials are passed, as only the step to the new rarity matters here.
    Wardrobe().TierUp(cap->CostumeUid, {});
    ASSERT_EQ(cap->RarityType, RarityType::Rare);
    // Rarities have their own tables of experience, so at level 20 the cap must stand exactly
    // where that level begins in the new one.
    EXPECT_EQ(cap->CurrentExp, RarityRowOf(*cap).GetPreviousMileStoneUpgrade(20));
}

TEST_F(CostumeWindows, WornGearStandsBesideAStallsPanelAndOneThatIsGoneOpensNothing) {
    for (const int id : {ARMY_HELMET, GOLDEN_SUIT, 3002, 4001}) Wardrobe().Equip(add(id)->CostumeUid);
    press("_stalls[0]/floor");
    EXPECT_EQ(text("ui-control-equipment-show-profit/_profitText"), "+18%") << "17.6";
    picture("costume-stall");
    press("ui-control-equipment-show-profit");
    EXPECT_EQ(text("_equipmentNameText"), "Army Helmet");
    EXPECT_EQ(text("_mainStatText"), "+18%");
    closeWindows();

    // Opened without waiting for it, as a window for a piece that isn't there never appears.
    OpenModal(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(CAP, 99, false, 0));
    settle();
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
}

TEST_F(CostumeWindows, PetsAreListedAndHeld) {
    PlayerPetOperation& pets = *player().PlayerPetOperation;
    pets.AddEgg(RarityType::Epic, true);
    const Ref<PlayerPetData> pet = pets.AddPet(1, true);
    openWardrobe();
    const Ref<Object> pages = find("ui-modal-character/pages");
    const auto sheets = pages->get<engine::SheetContainer>();
    const Args args{make<EmptySheetData>()};
    // The sheet is registered first, since showing it needs the result of that.
    finish(sheets->show(finish(sheets->registerSheet({"ui-sheet-pet"}, args)), false, args));
    const Ref<Object> holder = finish(Get<PoolManager>().Rent("pet-holder"));
    holder->setParent(find("ui-modal-character/stage").get(), false);
    // Begins without a pet. Equipping one below must change the holder without initializing it
    // again.
    holder->get<PetHolderControl>()->Initialize({});
    EXPECT_TRUE(find("pet-holder/_emptyButton"));
    pets.Equip(pet->PetUid);
    picture("pet-cells");
    EXPECT_EQ(text("pet-holder/_levelText"), "1");
    // The egg and the pet are both listed, and the pet is in the second cell.
    EXPECT_EQ(text("ui-control-pet#2/_descriptionText"), "Equipped");
}

}  // namespace
}  // namespace Runtime
