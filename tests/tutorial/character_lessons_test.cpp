/*
 * Plays the lessons on equipment and on survivors as a player would meet them. The fixture records
 * the lessons that come earlier, and each test then brings about a condition, such as a chest, an
 * item or a reached stage, and follows the talks and the pointing hand. The recorded lesson ids
 * and a free screen at the end show whether the lesson ran, waited or was passed over.
 */
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerSurvivalFamilyOperation.h"
#include "support/SeenOffers.h"
#include "tutorial/LessonTest.h"

namespace Runtime {
namespace {

struct CharacterLessons : LessonTest {
    CharacterLessons() {
        using enum TutorialId;
        // With these recorded, the talks and hands that the tests wait for belong to the lessons
        // under test.
        record({MAP3_FIRST_CONVERSATION, RECEIVE_LOOTING_CURRENCY, SELECT_CHARACTER, LOOTING, FIGHT_BOSS,
                OPEN_GACHA_CHARACTER_CHEST, INTRODUCE_EVENT_RUSH});
        markOffersAsSeen();
    }

    static PlayerSurvivalFamilyOperation& survivors() { return *player().PlayerSurvivalFamilyOperation; }

    // Unlocking alone must show nothing; it is the box given afterwards that starts the lesson.
    // Ends with the storage window open and the chest still unopened, so the caller has to open it
    // or go back.
    void reachTheChest() {
        unlock(UnlockFeatureType::Equipments);
        EXPECT_FALSE(runner().IsShowing()) << "there is no chest yet";
        give({ResourceType::GachaBox, 1});
        followHand("_clickButton", "lesson-chest");
        waitFor(ModalIds::CHEST_STORAGE);
        EXPECT_TRUE(knows(TutorialId::OPEN_GACHA_CHEST));
        run(1);
        EXPECT_FALSE(Pupil::IsBlocked()) << "no talk over the unopened chest";
    }
};

TEST_F(CharacterLessons, TheFirstChestIsOpenedAndWhatItHeldIsWorn) {
    reachTheChest();
    // The button is looked up by the name it is registered under, and its object name completes
    // the path to tap. The assertion comes first because the next line dereferences it.
    const auto open = runner().TryGetButton("OPEN_1_GACHA_CHEST_BUTTON");
    ASSERT_TRUE(open);
    tap(std::string(ModalIds::CHEST_STORAGE) + "/" + open->object().name());
    runUntil([] { return player().PlayerCostumeOperation->HasEquipment(); });
    closeWindows();
    hearTalk("lesson-hat-1");
    followHand("_entryBtn", "lesson-hat-2");
    followHand("_equipmentButton", "lesson-hat-3");
    followHand("_equipButton", "lesson-hat-4");
    expectFreeScreen();
    // The checks come after a restart, so the worn item and the lesson must both have been saved.
    restart();
    EXPECT_EQ(player().PlayerCostumeOperation->GetEquippedEquipments().size(), 1);
    EXPECT_TRUE(knows(TutorialId::EQUIP_ITEM));
}

TEST_F(CharacterLessons, WithoutAHatTheFirstOfManyToolsIsTaken) {
    unlock(UnlockFeatureType::Equipments);
    player().PlayerCostumeOperation->AddEquipment(4001, 1, 1, true);
    player().PlayerCostumeOperation->AddEquipment(4002, 30, 1, true);
    hearTalk();
    for (const char* control : {"_entryBtn", "_equipmentButton", "_equipButton"}) followHand(control);
    EXPECT_TRUE(knows(TutorialId::EQUIP_ITEM));
}

TEST_F(CharacterLessons, NothingIsSaidBeforeThereIsSomethingToWear) {
    reachTheChest();
    // Leaves with the chest unopened: the chest lesson is known, but there is nothing to wear yet,
    // so the next lesson has to wait.
    pressBack();
    run(1);
    expectFreeScreen();
    EXPECT_FALSE(runner().IsShowing());
    EXPECT_FALSE(knows(TutorialId::EQUIP_ITEM));

    player().PlayerCostumeOperation->AddEquipment(1001, 1, 1, true);  // from the chest, opened later
    hearTalk();
    followHand("_entryBtn");
}

TEST_F(CharacterLessons, WhoDressesByHimselfIsNotTaughtTo) {
    unlock(UnlockFeatureType::Equipments);
    press("modes/character/_entryBtn");
    player().PlayerCostumeOperation->AddEquipment(1001, 1, 1, true);
    run(0.2f);
    // The item is put on by plain presses, with no talk heard and no hand followed, and the lesson
    // must still count as known.
    press("ui-sheet-equipment/ui-control-equipment");
    press("_equipButton");
    pressBack();
    run(1);
    expectFreeScreen();
    EXPECT_TRUE(knows(TutorialId::EQUIP_ITEM));
}

TEST_F(CharacterLessons, ASurvivorIsTrainedAndHisFamilyIsMet) {
    for (const int id : {1, 2, 3, 4, 5}) survivors().AddCardCharacter(id, 5);
    goToStage(1, 5);
    hearTalk("lesson-survivor-1");
    followHand("_visual", "lesson-survivor-2");
    followHand("_clickButton", "lesson-survivor-3");
    followHand("_levelUpButton", "lesson-survivor-4");
    // One followed press on the level button has to bring survivor 1 to level 2.
    EXPECT_EQ(survivors().TryGetPlayerCharacterData(1)->Level, 2);
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_CHARACTER));
    for (int window = 0; window < 2; ++window) {  // the level's reward, and the survivor
        run(1);
        EXPECT_FALSE(Pupil::IsBlocked());
        pressBack();
    }

    hearTalk("lesson-family-1");
    followHand("_familyButton", "lesson-family-2");
    followHand("_claimRewardButton", "lesson-family-3");
    EXPECT_EQ(survivors().GetHighestClaimedFamilyLevel(1), 1);
    run(1);
    // A second modal on top would cover the info button. With one modal left, going back would
    // close the window that holds it.
    if (Get<UIManager>().NumberOfModals() > 1) pressBack();
    followHand("_infoButton", "lesson-family-4");
    hearTalk("lesson-family-5");
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_CHARACTER_COLLECTION));
    expectFreeScreen();
}

}  // namespace
}  // namespace Runtime
