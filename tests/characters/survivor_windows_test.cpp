/*
 * Plays through the survivor windows by pressing controls named by path and reading texts, dots
 * and child counts, mixed with direct calls that hand out cards, levels and claims. Most checks
 * compare a value before and after a step, so the order of the presses matters. Several tests end
 * with a restart and read the state again, which shows that it was saved. The last test opens no
 * window and compares two tables.
 */
#include "characters/preview/FigurePreviews.h"
#include "characters/survivors/families/FamilyCard.h"
#include "core/tables/characters/CharacterGachaBoxConfig.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/InputField.h"
#include "play/player/ControlLooks.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

class SurvivorWindows : public FeatureTest {
protected:
    static void addCards(int id, int number) { give({ResourceType::Skin, uint16_t(id)}, number); }
    // Places count from 1, and the number after # picks among equal names; that _inUseLook#2 is
    // missing thus shows that a single survivor is marked.
    static std::string cell(int place) { return formatText("ui-control-survival-item#{0}", place); }
    // Returns when the first cell is there, so that a test may press cells right away.
    void openCollection() {
        press("_playerAvatarItemControl/_visual");
        waitFor(cell(1));
    }
    void picture(const std::string& name) {
        run(0.5f);
        savePicture(name);
    }
};

TEST_F(SurvivorWindows, ASurvivorIsLevelledUpAndWornAlsoAfterARestart) {
    unlock(UnlockFeatureType::Looting);
    EXPECT_EQ(dotOn("_playerAvatarItemControl"), 0);
    addCards(3, 3);
    EXPECT_EQ(dotOn("_playerAvatarItemControl"), 2);
    openCollection();
    picture("survivor-list");
    EXPECT_EQ(text("_filters[1]/label"), "Owned(3/85)");
    EXPECT_EQ(text("_hpStatTotalText"), "+30");

    press(cell(2));
    picture("survivor-detail");
    const BigInt gems = owned(MoneyType::Gem);
    press("_levelUpButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 2);
    // Closes what the level-up laid on top; the info window stays and is read next. Of the three
    // cards given, one is left towards the four of the next level, so the dot on the tab is out
    // further down.
    pressBack();
    settle();
    EXPECT_EQ(text("_cardBar"), "<color=lacking-light>1</color>/4");
    EXPECT_EQ(text("_buffContainer/_statValueText"), "+15");
    EXPECT_EQ(find("ui-modal-survival-info/_rewardContainer")->childCount(), 1u);
    press("_equipButton");
    EXPECT_TRUE(find(cell(2) + "/_inUseLook"));
    EXPECT_FALSE(find("_inUseLook#2"));
    EXPECT_EQ(text("_hpStatTotalText"), "+35");
    EXPECT_EQ(dotOn("_tabToggles[0]"), 0);

    // The filter changes what the places mean: cell(1) is now a survivor not yet owned, who has no
    // equip button.
    press("_filters[2]");
    run(0.2f);
    press(cell(1));
    EXPECT_NE(text("_stageUnlockText").find("(1-5)"), std::string::npos);
    EXPECT_FALSE(find("_equipButton"));
    picture("survivor-missing");

    restart();
    EXPECT_TRUE(IsSkinInUse(3));
    EXPECT_EQ(SurvivorLevel(3), 2);
}

TEST_F(SurvivorWindows, AFamilysRewardWaitsForItsStageAndIsPaidOnce) {
    unlock(UnlockFeatureType::Looting);
    EXPECT_EQ(FamilyLevel(1), 0) << "the starters alone are no family";
    addCards(2, 1);
    openCollection();
    EXPECT_EQ(dotOn("_tabToggles[1]"), 0);
    press("_tabToggles[1]");
    waitFor("_lockContainer");
    EXPECT_THROW(tap("_claimRewardButton"), std::exception);

    unlock(UnlockFeatureType::SquadCollection);
    EXPECT_EQ(dotOn("_playerAvatarItemControl"), 2);
    openCollection();
    press("_tabToggles[1]");
    waitFor("_claimRewardButton");
    picture("survivor-families");
    const BigInt gems = owned(MoneyType::Gem);
    // Fetched before the press, since the button can't be found afterwards. The direct onClick
    // acts as a second click on it, and the gems must still rise by 6 just once.
    const Ref<Button> claim = find("_claimRewardButton")->get<Button>();
    press("_claimRewardButton");
    claim->onClick();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 6);
    pressBack();
    settle();
    EXPECT_FALSE(find("_claimRewardButton"));
    EXPECT_EQ(dotOn("_tabToggles[1]"), 0);

    press("ui-control-survival-family-item/_infoButton");
    for (const int id : {1, 3, 4}) Survivors().LevelUpCharacter(id, 0);
    picture("survivor-family");
    // The last of the four is raised while the window is open, whose level must follow. The reward
    // for level 2 isn't claimed, so the highest claimed level is still 1 after the restart.
    Survivors().LevelUpCharacter(2, 0);
    run(0.3f);
    EXPECT_EQ(text("ui-modal-survival-family-info/_levelText"), "Level 2");
    EXPECT_EQ(find("_nextRewardContainer")->childCount(), 1u);
    restart();
    EXPECT_EQ(Survivors().GetHighestClaimedFamilyLevel(1), 1);
}

// With everybody in the list, what a dot means stands far down.
TEST_F(SurvivorWindows, DotsLeadToTheSurvivorAndTheFamilyTheyMean) {
    unlock(UnlockFeatureType::SquadCollection);
    for (const CharacterConfigItem& row : Get<DataConfigManager>().GetData<CharacterConfig>()->items)
        if (row.canCollect && SurvivorLevel(row.characterId) == 0) addCards(row.characterId, 1);
    addCards(3, 3);
    const auto& families = FamilyTable().families;
    // The family of the lowest rarityType, the first one on a tie. Its reward is the one left
    // unclaimed, so the dot can mean no other.
    const int commonest = std::ranges::min(families, {}, &CharacterFamilyDetailConfigItem::rarityType).familyId;
    for (const auto& family : families)
        if (const int level = Survivors().LevelCanReceiveFamilyReward(family.familyId); family.familyId != commonest)
            Survivors().ClaimFamilyReward(family.familyId, level);
    openCollection();
    ASSERT_TRUE(find("_canLevelUpMark"));
    // Finding the mark isn't enough: its cell must stand where it can be pressed without
    // scrolling.
    EXPECT_TRUE(ReachablePoint(*find("_canLevelUpMark")->parent()->findBelow<engine::Clickable>()));
    picture("survivor-to-raise");
    closeWindows();
    openCollection();
    press("_tabToggles[1]");
    EXPECT_NO_THROW(tap("_claimRewardButton"));
}

TEST_F(SurvivorWindows, OnlyThePlayersWindowSavesTheHatSwitch) {
    unlock(UnlockFeatureType::Looting);
    PlayerLootingOperation& looting = *player().PlayerLootingOperation;
    openCollection();
    EXPECT_FALSE(find("_switchSkinToggle")) << "there is no hat to hide";
    closeWindows();
    looting.AddLootingEquipment(looting.CreateNewLootingEquipmentData(3011, 1, RarityType::Common, 1));
    openCollection();
    press(cell(1));
    // The prefix picks the toggle of the info window, which leaves the saved setting alone. The
    // collection's own toggle, pressed further down, changes it.
    press("ui-modal-survival-info/_switchSkinToggle");
    EXPECT_FALSE(looting.IsSkinHatVisualOff());
    press("ui-modal-survival-info/_closeButton");
    press("_switchSkinToggle");
    EXPECT_TRUE(looting.IsSkinHatVisualOff());
}

TEST_F(SurvivorWindows, ABadNameIsRefusedWithItsReasonAndAGoodOneIsSeenAtOnce) {
    unlock(UnlockFeatureType::Looting);
    press("modes/looting/_entryBtn");
    press("_playerAvatarItemControl/_visual");
    press("_editNameButton");
    const Ref<engine::InputField> input = find("_nameInputField")->get<engine::InputField>();
    // The limit is 16 and counts UTF-16 units: nine é are 9 units and fail as special characters,
    // while nine burgers are 18 and fail by length, like the 17 of the first name.
    const std::pair<std::string, const char*> refused[] = {
        {"seventeen letters", LocalizeKeys::USERNAME_RESTRICT_CHAR},
        {"", LocalizeKeys::USERNAME_SHOULD_NOT_BE_EMPTY},
        {"ééééééééé", LocalizeKeys::USERNAME_SHOULD_NOT_CONTAINS_SPECIAL_CHARACTER},
        {"🍔🍔🍔🍔🍔🍔🍔🍔🍔", LocalizeKeys::USERNAME_RESTRICT_CHAR}};
    for (const auto& [name, reason] : refused) {
        input->setText(name);
        press("_submitButton");
        EXPECT_EQ(lastToast, Words(reason)) << name;
        EXPECT_EQ(input->text(), name);
    }
    input->setText("SixteenLetters16");
    picture("survivor-name");
    press("_submitButton");
    EXPECT_EQ(text("_playerNameText"), "SixteenLetters16");
    press("ui-modal-player-info/_closeButton");
    EXPECT_EQ(text("ui-modal-looting-game/_nameText"), "SixteenLetters16");
    restart();
    EXPECT_EQ(player().PlayerAuthOperation->PlayerName(), "SixteenLetters16");
}

TEST_F(SurvivorWindows, TheFirstPickBecomesTheSkin) {
    goToStage(1, 2);
    int closed = 0;
    open(ModalIds::TUTORIAL_SELECT_CHARACTER, make<TutorialSelectCharacterModalData>([&] { ++closed; }));
    press("_itemControls[2]");
    // This tap must neither run the callback nor change the pick: closed is 1 after the confirm.
    tap("540 60");
    picture("survivor-pick");
    press("_confirmButton");
    EXPECT_TRUE(IsSkinInUse(4));
    EXPECT_EQ(closed, 1);

    open(ModalIds::SKIN_INFO, make<SkinInfoModalData>(28));
    picture("survivor-skin");
    EXPECT_TRUE(find("_preview")->get<CharacterPreview>()->Shown());
}

TEST_F(SurvivorWindows, EventSurvivorsNameTheEventWhoseBoxHoldsThem) {
    const Ref<CharacterGachaBoxConfig> boxes = finish(Get<DataConfigManager>().Load<CharacterGachaBoxConfig>());
    // A box belongs to the event whose id is 4 lower: the special survivors of a box 7 would need
    // eventId 3.
    for (const auto& box : boxes->items)
        for (const auto& special : box.specialCharacterIds)
            EXPECT_EQ(SurvivorRow(special.specialCharacterId).eventId, box.gachaBoxId - 4);
}

}  // namespace
}  // namespace Runtime
