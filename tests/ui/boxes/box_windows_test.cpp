/*
 * Plays through the windows around boxes as a player would: the storage where they are bought and
 * picked, the presentation that shows rewards one at a time, the result list for many boxes and
 * the windows with chances. Tests press controls by name, let time run and then compare texts, the
 * number of cells and what the player owns. Rewards are booked before they are shown, so ownership
 * is checked while animations still run. Waiting for a control before pressing it matters, because
 * many appear only after a movement ends.
 */
#include "BoxTest.h"
#include "app/ui/UIManager.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/ScrollView.h"
#include "support/StandInWindow.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/rewards/boxes/GachaBoxHolder.h"

namespace Runtime {
namespace {

struct BoxWindowsTest : BoxTest {
    // Goes straight to the presentation, past the storage; the box must have been given
    // beforehand.
    void openBox(ResourceId box) {
        open(ModalIds::GACHA_PRESENTING, engine::make<GachaPresentingModalData>(box, false));
    }
    // The bottom container appears when the skipped presentation has reached its last view, so its
    // contents can be checked on return.
    void skipToTheEnd() {
        tap("ui-modal-gacha-presenting/_skipButton");
        waitFor("_bottomContainer");
    }
    // One step forward: the next reward, the final grid, the next box or the end, depending on
    // where the presentation stands.
    void goOn() {
        waitFor("_openButton");
        press("_openText");
    }
    /// The box's next moments, as build/pictures/NAME-0.png and so on.
    void film(const std::string& name, int frames, float secondsApart) {
        for (int i = 0; i < frames; ++i) {
            // Time runs before each picture, so the first one is taken secondsApart after the
            // call.
            run(secondsApart);
            savePicture(name + "-" + std::to_string(i));
        }
    }
    // Probes cell#1, cell#2 and so on until one is missing. Numbers start at 1, and an absent cell
    // gives 0.
    static int shown(const std::string& cell) {
        int number = 0;
        while (find(cell + "#" + std::to_string(number + 1))) ++number;
        return number;
    }
};

TEST_F(BoxWindowsTest, ABoughtBoxOpensRewardByRewardAndIsKept) {
    unlock(UnlockFeatureType::Equipments);
    // One box costs 400, so 410 pays for one and leaves 10, too little for a second.
    setOwned(MoneyType::Gem, 410);
    press("_homeGachaItemControl/_clickButton");
    press("ui-control-chest-storage-gacha-item#4");
    EXPECT_EQ(text("_buyTenButton/price"), "4000");
    savePicture("chest-storage");
    // Taken before the purchase, because the costumes are added before the box has even landed.
    const int before = costumes();
    tap("_buyOneButton");
    film("box-drop", 2, 0.3f);
    EXPECT_EQ(owned(MoneyType::Gem), 10);
    EXPECT_EQ(owned(LEGENDARY_BOX), 0);
    EXPECT_GE(costumes(), before + 6);

    waitFor("_openButton");
    // Read before the first reward is taken out, so this is the full number; three steps later it
    // has to be three lower.
    const int rewards = std::stoi(text("_remainContainer"));
    goOn();
    goOn();
    goOn();
    film("box-open", 4, 0.22f);
    EXPECT_EQ(text("_remainContainer"), std::to_string(rewards - 3));
    skipToTheEnd();
    // The grid shows every reward, including the three already seen one by one.
    EXPECT_EQ(shown("_finalPresentContainer/_contentContainer"), rewards);
    run(0.3f);
    fit.savePictures("box-grid");
    goOn();
    // Both the window and the box's model, which is looked up in the scene, have to be gone.
    EXPECT_FALSE(find(ModalIds::GACHA_PRESENTING));
    EXPECT_FALSE(engine::scene().find<GachaBoxHolder>());

    press("_buyOneButton");  // too dear now
    EXPECT_EQ(owned(MoneyType::Gem), 10);
    EXPECT_FALSE(find(ModalIds::GACHA_PRESENTING));
    const int after = costumes();
    // The costumes and the used-up box must come through a restart, so they can't exist in memory
    // alone.
    restart();
    EXPECT_EQ(costumes(), after);
    EXPECT_EQ(owned(LEGENDARY_BOX), 0);
}

TEST_F(BoxWindowsTest, TenAreBoughtAndOpenedWhateverElseIsHeld) {
    // Takes the common box out of the shop, so that the storage has a box without a price to show.
    std::erase_if(table<ShopNormalConfig>().items,
                  [](const auto& row) { return row.reward.ResourceId() == COMMON_BOX; });
    give(STAGE_CHEST, 3);
    setOwned(MoneyType::Gem, 4000);
    open(ModalIds::CHEST_STORAGE);
    // The storage opens with the held chest already picked.
    EXPECT_EQ(text("_openAllButton"), "Open x3");
    savePicture("chest-storage-held");
    // The held chest takes place 1 and moves the others down: the Legendary box, fourth in the
    // test above, is fifth here.
    press("ui-control-chest-storage-gacha-item#2");
    EXPECT_FALSE(find("_buyOneButton")) << "nothing sells it";

    press("ui-control-chest-storage-gacha-item#5");
    press("_buyTenButton");
    EXPECT_EQ(text("_openedText"), "Legendary Box x10");
    // Buying ten opens exactly those ten and leaves the chests already held alone.
    EXPECT_EQ(owned(STAGE_CHEST), 3);
    EXPECT_EQ(owned(MoneyType::Gem), 0);
    // The close button comes late, so the result can't be dismissed at once by a tap meant for the
    // button before it.
    EXPECT_FALSE(find("ui-modal-chest-open-result/_closeButton"));
    waitFor("ui-modal-chest-open-result/_closeButton");
    run(0.4f);
    savePicture("chest-result");
    press("ui-modal-chest-open-result/_closeButton");

    press("ui-control-chest-storage-gacha-item#1");
    press("_openAllButton");
    // Pressed while the result is still being shown. The window has to survive this one; the next
    // press, after the close button has come, closes it.
    pressBack();
    settle();
    waitFor("ui-modal-chest-open-result/_closeButton");  // the key doesn't hide what they held
    pressBack();
    settle();
    EXPECT_EQ(owned(STAGE_CHEST), 0);
    // The emptied chest stays picked, and no button to open or buy takes the place of the one just
    // pressed.
    EXPECT_EQ(text("ui-modal-chest-storage/_titleText"), "Stage Chest");
    for (const char* next : {"_openOnceButton", "_openAllButton", "_buyOneButton"})
        EXPECT_FALSE(find(next)) << "a finger that goes on tapping opens another box";

    give(PET_BOX, 5);
    run(0.5f);
    // The emptied Stage Chest is still picked and in place 1, so the new pet box is second.
    press("ui-control-chest-storage-gacha-item#2");
    press("_openAllButton");
    waitFor("ui-modal-chest-open-result/_closeButton");
    EXPECT_EQ(shown(ControlIds::CHEST_RESULT_ITEM), 5);
    savePicture("chest-result-pets");
    press("ui-modal-chest-open-result/_closeButton");

    for (const auto& [box, leadsOn] :
         {std::pair(ResourceId(ResourceType::CharacterGachaBox, 10), false), {PET_BOX, true}}) {
        give(box);
        run(0.5f);
        press(leadsOn ? "ui-control-chest-storage-gacha-item#1" : "ui-control-chest-storage-gacha-item#2");
        // Only the pet box offers the way to a place; the survivor box must not.
        EXPECT_EQ(bool(find("ui-modal-chest-storage/_goToButton")), leadsOn) << "for boxes that are won at one place";
        setOwned(box, 0);
    }
}

TEST_F(BoxWindowsTest, WithoutANameAllBoxesFollowEachOther) {
    LootingPetConfig& pets = table<LootingPetConfig>();
    // One pet is left in the table, so the drawn pet is known. The index has to be rebuilt after
    // the rows are cut, as lookups go through it.
    pets._items.resize(1);
    pets.buildIndex();
    give(PET_BOX);
    give({ResourceType::CharacterGachaBox, 10});
    give(STAGE_CHEST);
    // No box is named, so all held ones are shown in turn: stage chest, survivors, pet. That isn't
    // the order in which they were given.
    open(ModalIds::GACHA_PRESENTING, engine::make<GachaPresentingModalData>());
    EXPECT_EQ(text("_titleText"), "Stage Chest");
    skipToTheEnd();
    // From the grid of one box a step leads to the next box and doesn't close the window.
    goOn();
    EXPECT_EQ(text("_titleText"), "First Friends Box");
    goOn();
    waitFor("_openButton");
    EXPECT_EQ(text("_rewardNameText"), "Chef Tony");
    savePicture("box-survivor");
    // Box 10 holds two rewards: this step shows the second, the next one the grid, and the one
    // after that brings the pet box.
    goOn();
    goOn();  // it is empty: the grid
    goOn();
    skipToTheEnd();
    run(0.7f);
    savePicture("box-pet");
    // A single pet is still shown with its name after skipping.
    EXPECT_EQ(text("_rewardNameText"), "Eagle");
    EXPECT_EQ(player().PlayerLootingOperation->GetLootingPetsData().size(), 1u);
    goOn();
    EXPECT_FALSE(find(ModalIds::GACHA_PRESENTING));
}

TEST_F(BoxWindowsTest, NothingIsLeftOverAndAnUnknownBoxStaysShut) {
    beginEventSeason();
    // Two boxes: one is skipped to its end, the other is closed halfway through its opening.
    give(EVENT_BOX, 2);
    openBox(EVENT_BOX);
    skipToTheEnd();
    // The eight Rare cards of chest 1 in the season.
    EXPECT_EQ(text("_finalPresentContainer/_numberOfCardText#2"), "x8");
    savePicture("box-event");
    closeWindows();
    openBox(EVENT_BOX);
    goOn();
    closeWindows();  // while the lid moves

    const ResourceId unknown(ResourceType::GachaBox, 301);
    give(unknown);
    // The expected error has to be announced before the window opens, and again before the second
    // attempt below.
    expectTrouble("no box 301");
    openBox(unknown);
    run(1);
    EXPECT_NE(lastToast, "");
    // The window stays without any control of a running presentation; only its close button has to
    // work.
    for (const char* part : {"_openButton", "_skipButton", "_singlePresentContainer", "_finalPresentContainer"})
        EXPECT_FALSE(find(part)) << part;
    // Covers the unknown box and also the model of the event box that was closed while moving.
    EXPECT_FALSE(engine::scene().find<GachaBoxHolder>());
    press("ui-modal-gacha-presenting/_closeButton");

    expectTrouble("no box 301");
    // The result window fails in another way: it must not remain open at all. The box is still
    // owned after both attempts.
    engine::run(UIManager::ShowWhenIdle(ModalIds::CHEST_OPEN_RESULT, engine::make<ChestOpenResultModalData>(unknown)));
    run(1);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    EXPECT_EQ(owned(unknown), 1);
}

TEST_F(BoxWindowsTest, ManyRewardsAndManyBoxesStayInTheirPlace) {
    // The table hands out const rows, hence the cast. Fourteen extra skins on top of the normal
    // rewards make the grid overflow its usual size.
    ResourceRows& bonus = const_cast<ChestConfigItem&>(table<ChestConfig>().GetData(COMMON_BOX.Id())).bonusRewards;
    for (int id = 1; id <= 14; ++id) bonus.emplace_back(ResourceType::Skin, uint16_t(id), 1);
    for (const ResourceId box : BoxRolls::Boxes({ResourceType::StageChest, ResourceType::PetGachaBox,
                                                 ResourceType::CharacterGachaBox, ResourceType::GachaBox}))
        give(box);
    open(ModalIds::CHEST_STORAGE);
    run(0.6f);
    const auto view = find("_allChestContainer")->findAbove<engine::ScrollView>()->viewport;
    // Brought into the viewport's own coordinates, where it can be compared with the lower edge
    // and the height: the picked box must be scrolled into view even in a full list.
    const float marked = view->object().toLocal(find("_selectedObject")->position()).y;
    EXPECT_TRUE(marked > view->low().y && marked < view->low().y + view->height()) << marked;
    savePicture("chest-storage-full");
    closeWindows();

    openBox(COMMON_BOX);
    skipToTheEnd();
    EXPECT_GT(shown("_finalPresentContainer/_contentContainer"), 14);
    run(0.3f);
    savePicture("box-grid-full");
    const auto height = [](const char* part) {
        return find("ui-modal-gacha-presenting")->toLocal(find(part)->position()).y;
    };
    // Both heights are in the window's space. The first cell, 80 above its centre, must stay more
    // than 55 below the title's centre: with the title at 500 the cell must lie below 365.
    EXPECT_LT(height("_finalPresentContainer/_contentContainer#1") + 80, height("_titleText") - 55);
}

TEST_F(BoxWindowsTest, TheFirstArenaBoxAsksForAName) {
    StandInWindow::define(ModalIds::EDIT_USER_NAME);
    // Only the box after the first fight may lead to the name window; the second round proves that
    // it doesn't return.
    for (const int fights : {1, 2}) {
        player().PlayerData->PVPArena()->CurrentFight = fights;
        give({ResourceType::GachaBox, 109});
        openBox({ResourceType::GachaBox, 109});
        // The back key has no effect while the box falls. The second press skips to the grid and
        // the third closes it.
        pressBack();  // it still falls
        waitFor("_skipButton");
        pressBack();
        waitFor("_bottomContainer");
        EXPECT_TRUE(find("_finalPresentContainer/_contentContainer")) << "the key skips, and hides nothing";
        pressBack();
        run(1);
        EXPECT_EQ(bool(find(ModalIds::EDIT_USER_NAME)), fights == 1);
        closeWindows();
    }
}

TEST_F(BoxWindowsTest, ChancesLeadToWhatCanBeWon) {
    give(LEGENDARY_BOX);
    open(ModalIds::CHEST_STORAGE);
    press("_infoButton");
    // The percentages in this test come from the real tables, so a change of rates there has to be
    // followed here.
    EXPECT_EQ(text("_percentText#4"), "5%");
    run(0.3f);
    savePicture("rates-box");
    // A row of chances leads to the equipment that can come from it.
    press("_percentText#1");
    EXPECT_EQ(shown(ControlIds::EQUIPMENT_DEMO), 9);
    savePicture("rates-showcase");
    closeWindows();

    open(ModalIds::STAGE_CHEST_INFO, engine::make<StageChestRateModalData>(2));
    EXPECT_EQ(text("_rateText#5"), "60%");
    savePicture("rates-stage");
    closeWindows();

    open(ModalIds::CHARACTER_GACHA_RATE_INFO, engine::make<CharacterGachaRateModalData>(5));
    // Two texts are compared in one go: the first row reads 6% and the fourth 40%.
    EXPECT_EQ(text("_rateText#1") + text("_rateText#4"), "6%40%");
    EXPECT_FALSE(find("_rateText#5"));
    savePicture("rates-survivors");
    press("_rateText#3");
    EXPECT_TRUE(find("_eventScroller/ui-control-resource-item-unlimited"));
    savePicture("rates-survivor-list");
}

TEST_F(BoxWindowsTest, TheBannerOfTheBoostsLeadsToTheStorage) {
    open(ModalIds::BOOST_INFO);
    // The banner needs the equipment feature, so the window is opened once before and once after
    // unlocking it.
    EXPECT_FALSE(find("_bannerControl"));
    closeWindows();
    unlock(UnlockFeatureType::Equipments);
    open(ModalIds::BOOST_INFO);
    savePicture("legendary-banner");
    press("_bannerControl/_goToButton");
    waitFor(ModalIds::CHEST_STORAGE);
    // The boost window must give way to the storage and not stay beneath it.
    EXPECT_FALSE(find(ModalIds::BOOST_INFO));
}

}  // namespace
}  // namespace Runtime
