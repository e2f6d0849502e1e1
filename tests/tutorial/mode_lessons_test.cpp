/*
 * Plays the lessons that open the modes of the game: the graveyard's crowbar, looting, bosses, the
 * arena, the rush, tactical gear and pets. Tests jump to a stage, record what would come earlier,
 * and set stalls and tickets so that one lesson becomes due. They go through it with
 * followHandTo() and hearTalk(), or with followUntil() where other windows may come between.
 * Several break a lesson off by a restart, a lost fight, missing tickets or a closed window, and
 * check that the screen is free again and that the right lessons are recorded.
 */
#include "app/ui/BaseModal.h"
#include "data/operations/QuestManager.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "shop/purchase/Checkout.h"
#include "support/SeenOffers.h"
#include "tutorial/LessonTest.h"
#include "tutorial/TutCrowbar.h"

namespace Runtime {
namespace {

struct ModeLessons : LessonTest {
    using Id = TutorialId;
    using Key = TutorialKey;

    ModeLessons() { markOffersAsSeen(); }

    static PlayerLootingOperation& loot() { return *player().PlayerLootingOperation; }
    static bool isOpen(const std::string& modal) { return bool(Get<UIManager>().FindModal(modal)); }

    // Records the stage's earlier lessons first, so that raising the stall makes the looting
    // lesson the one that is due. The tickets are set before that, since their number decides how
    // the lesson goes on: with 4 crates can be opened, with 0 it turns to the boss.
    void reachLooting(int tickets) {
        record({Id::MAP3_FIRST_CONVERSATION, Id::RECEIVE_LOOTING_CURRENCY, Id::SELECT_CHARACTER});
        goToStage(1, 3);
        setOwned(MoneyType::LootingTicket, tickets);
        raiseStall(4, 25);
        closeWindows();
        followHandTo(Key::HOME_LOOTING_BUTTON, "lesson-loot-1");
    }

    void reachTheArena() {
        record({Id::MAP4_FIRST_CONVERSATION, Id::UNLOCK_VAULT});
        goToStage(1, 4);
        // Takes away the arena tickets, so that one found later must have come from the lesson.
        setOwned(MoneyType::PVPTicker, 0);
        raiseStall(5, 25);
        hearTalk();
        followHandTo(Key::HOME_ARENA_BUTTON, "lesson-arena-1");
    }

    // Completes and claims the first stage quest that isn't claimed yet, so repeated calls work
    // through the list one by one.
    void claimStageQuest() {
        // The local list has to outlive the search, because the iterator found below points into
        // it.
        const auto quests = Get<GameplayManager>().CurrentStageQuestsConfig();
        const auto next = std::ranges::find_if(quests, [](const QuestConfigItem& quest) {
            return player().PlayerWorldOperation->TryGetPlayerQuestData(quest.questId)->QuestStateType !=
                   QuestStateType::Claimed;
        });
        ASSERT_NE(next, quests.end());
        // Reports the whole required number at once, which completes the quest in a single update.
        Get<QuestManager>().UpdateQuests(next->questType, next->questTargetId,
                                         next->DefaultLevel().questRequireNumberBigInt);
        run(1);
        press("_claimButton");
    }

    /// As the simple player does: follows the hand, and closes other windows.
    void followUntil(const std::function<bool()>& isDone, Place place = Place::current()) {
        // At most 200 rounds of 0.4 seconds, or 80 seconds of play.
        for (int step = 0; step < 200 && !isDone(); ++step) {
            const auto top = Get<UIManager>().CurrentModal();
            // Goes back only when there was nothing to follow, and not from the looting window, as
            // that would leave the mode being taught.
            if (!pupil.Follow() && top && top->path() != ModalIds::LOOTING_GAME) pressBack();
            run(0.4f);
        }
        // The loop may also end by running out of rounds. This short wait then reports the failure
        // at the caller's place.
        runUntil(isDone, 0.1f, place);
    }
};

TEST_F(ModeLessons, TheGraveyardGivesACrowbarAndASurvivorIsPicked) {
    goToStage(1, 3);
    runUntil(Pupil::IsTalkShown);
    // The target must stay hidden until the first talk has been heard to its end.
    EXPECT_FALSE(find("_mainStageTarget/body"));
    hearTalk("lesson-crowbar-1");
    runUntil([] { return bool(find("_mainStageTarget/body")); });
    hearTalk("lesson-crowbar-2");
    runUntil([] { return knows(Id::MAP3_FIRST_CONVERSATION); });
    engine::scene().find<TutCrowbar>()->Click();
    EXPECT_TRUE(lastToast.starts_with("Beat the big zombie"));

    // Remembered before the target falls, so that the reward can be counted exactly.
    const engine::BigInt tickets = owned(MoneyType::LootingTicket);
    Get<GameplayManager>().StageContainer()->MainStageTarget()->ForceKill();
    hearTalk();
    run(1);
    savePicture("lesson-crowbar-3");
    runUntil([&] { return owned(MoneyType::LootingTicket) > tickets; });
    // The tickets have been paid but the lesson is still running, so the restart shows whether the
    // reward comes twice or the lesson gets lost. From 0 tickets the count must be 4 afterwards; a
    // second payment would make it 8.
    restart();  // before the lesson has ended
    run(1);
    EXPECT_TRUE(knows(Id::RECEIVE_LOOTING_CURRENCY));
    EXPECT_EQ(owned(MoneyType::LootingTicket), tickets + 4);
    EXPECT_FALSE(engine::scene().find<TutCrowbar>());

    closeWindows();
    hearTalk();
    waitFor(ModalIds::TUTORIAL_SELECT_CHARACTER);
    // Going back must not get round the choice: the confirm button is still there to be pressed.
    pressBack();
    press("_confirmButton");
    followHandTo(Key::HOME_LOOTING_BUTTON);
    EXPECT_TRUE(knows(Id::SELECT_CHARACTER));
}

TEST_F(ModeLessons, ATargetThatFallsWhileThePlayerBuysCancelsNoPurchase) {
    record({Id::MAP3_FIRST_CONVERSATION});
    goToStage(1, 3);
    closeWindows();
    const engine::BigInt gems = owned(MoneyType::Gem);
    // The purchase stays open until answerStore() below, and the target falls in between.
    Checkout::Buy(IAPProductId::BuyGem1, {});
    run(0.5f);
    Get<GameplayManager>().StageContainer()->MainStageTarget()->ForceKill();
    run(5);
    // A lesson that started now would block the screen over the open purchase, so it has to wait
    // until the store has answered.
    EXPECT_FALSE(Pupil::IsBlocked());
    answerStore();
    EXPECT_GT(owned(MoneyType::Gem), gems);
    closeWindows();
    hearTalk();
}

TEST_F(ModeLessons, CratesBossAndTheFirstSkinAreTaught) {
    reachLooting(4);
    followHandTo(Key::LOOTING_BUTTON, "lesson-loot-2");
    followHandTo(Key::CLAIM_LOOTING_EQUIPMENT_BUTTON, "lesson-loot-3");
    // From here on rewards and other windows come between the steps, so the test follows whatever
    // is shown until the lesson is recorded.
    followUntil([] { return knows(Id::LOOTING); });
    EXPECT_EQ(loot().GetLootingEquipmentsDictionaryData().size(), 3);

    hearTalk();
    followHandTo(Key::BOSS_BUTTON, "lesson-boss-1");
    followHandTo(Key::FIGHT_BOSS_BUTTON, "lesson-boss-2");
    run(1);
    EXPECT_TRUE(Pupil::IsBlocked());
    // The fight runs by itself and gets up to 60 seconds to end in the prize.
    runUntil([] { return isOpen(ModalIds::GACHA_PRESENTING); }, 60);
    EXPECT_TRUE(knows(Id::FIGHT_BOSS));
    EXPECT_TRUE(find("next-skin"));
    followUntil([] { return knows(Id::EQUIP_ITEM); });

    // The skin lesson is looked for in a new session, with enough tickets to go on looting until a
    // skin turns up.
    restart();
    closeWindows();
    setOwned(MoneyType::LootingTicket, 30);
    press("modes/looting/_entryBtn");
    // Loots for up to 300 rounds of half a second, or 150 seconds, until the lesson starts. Open
    // questions and rewards are dealt with first; the loot button is tapped when no other modal
    // lies above the looting window.
    for (int step = 0; step < 300 && !runner().IsRunning(int(Id::INTRODUCE_LOOTING_SKIN)); ++step) {
        if (find("confirmButton"))
            press("confirmButton");
        else if (isOpen(ModalIds::LOOTING_EQUIPMENT_REWARD))
            press("_closeButton");
        else if (Get<UIManager>().NumberOfModals() == 1)
            tap("_lootButton");
        run(0.5f);
    }
    followHandTo(Key::LOOTING_EQUIPMENT_ITEM, "lesson-skin-1");
    hearTalk("lesson-skin-2");
    EXPECT_TRUE(knows(Id::INTRODUCE_LOOTING_SKIN));
}

TEST_F(ModeLessons, NoTicketAndALostFightLeaveTheScreenFree) {
    reachLooting(0);
    hearTalk();
    followHandTo(Key::BOSS_BUTTON);
    followHandTo(Key::FIGHT_BOSS_BUTTON);
    give({ResourceType::GachaBox, 1});
    // Nothing has been looted, so the fight is expected to be lost; it gets up to 90 seconds.
    runUntil([] { return isOpen(ModalIds::LOOTING_FIGHT_ENEMY_LOSE_RESULT); }, 90);
    settle();
    EXPECT_FALSE(Pupil::IsBlocked());
    EXPECT_FALSE(knows(Id::FIGHT_BOSS));
    // With a ticket in hand the lesson, still running after the defeat, leads back to looting.
    setOwned(MoneyType::LootingTicket, 1);
    pressBack();
    followHandTo(Key::LOOTING_BUTTON);
    EXPECT_EQ(Get<LootingPVPArenaEntitiesManager>().LootingStateType, LootingStateType::Looting);
    EXPECT_TRUE(runner().IsRunning(int(Id::FIGHT_BOSS)));
}

TEST_F(ModeLessons, OnlyTheFirstBossPaysTheLessonsBoxThoughItWasLeft) {
    reachLooting(0);
    hearTalk();
    // The lesson is left on purpose, and both fights below are started by plain presses.
    runner().DisableTutorial();
    const auto blade = loot().CreateNewLootingEquipmentData(3011, 1, RarityType::Common, 1);
    // One weapon with 100000 health and attack decides both fights for the player.
    blade->Hp = blade->Atk = 1e5f;
    loot().AddLootingEquipment(blade);
    // The order matters: the first win must present the lesson's box, and the second must offer
    // the usual choice of rewards.
    for (const char* prize : {ModalIds::GACHA_PRESENTING, ModalIds::FIGHT_SELECT_REWARD}) {
        press("_fightEnemyButton");
        press("_fightButton");
        runUntil([&] { return isOpen(prize); }, 60);
        EXPECT_TRUE(knows(Id::FIGHT_BOSS));
        // Closes windows until just the looting window is left, in at most 20 tries, so that the
        // fight button can be pressed again.
        for (int tries = 0; tries < 20 && Get<UIManager>().NumberOfModals() > 1; ++tries) {
            pressBack();
            run(0.5f);
        }
    }
}

TEST_F(ModeLessons, WhoIsPastTheGraveyardsLessonsFindsItsTargetWalkingAndNoCrowbar) {
    goToStage(1, 3);
    raiseStall(1, 1);
    // No lesson is recorded here: the restart has nothing but the player's progress and tickets to
    // show that the graveyard's lessons are behind him.
    setOwned(MoneyType::LootingTicket, 40);
    restart();
    closeWindows();
    expectFreeScreen();
    EXPECT_TRUE(find("_mainStageTarget/body"));
    EXPECT_FALSE(engine::scene().find<TutCrowbar>());
    Get<GameplayManager>().StageContainer()->MainStageTarget()->ForceKill();
    runUntil([] { return !find("_mainStageTarget/body"); });
}

TEST_F(ModeLessons, TheArenaIsEnteredWithAGivenTicket) {
    reachTheArena();
    // reachTheArena() had set the tickets to zero, so this one was given by the lesson.
    EXPECT_GE(owned(MoneyType::PVPTicker), 1);
    followHand("_fightButton", "lesson-arena-2");
    followHandTo(Key::ARENA_FIGHT_BUTTON, "lesson-arena-3");
    EXPECT_TRUE(knows(Id::INTRODUCE_ARENA));
    waitFor(ModalIds::PVP_ARENA_BATTLE);
}

TEST_F(ModeLessons, ADrawThatCannotBePaidIsNotAskedFor) {
    goToStage(1, 5);
    runner().DisableTutorial();
    // 50 tickets let the lesson start, and taking them away at once leaves it with a draw that
    // can't be paid. It must end after the button for more gear and not wait for a tap on the
    // draw.
    setOwned(MoneyType::TacticalTicket, 50);
    runner().StartQuickTutorial(Id::INTRODUCE_TACTICAL);
    setOwned(MoneyType::TacticalTicket, 0);
    hearTalk();
    followHandTo(Key::HOME_LOOTING_BUTTON);
    followHandTo(Key::TACTICAL_BUTTON);
    followHandTo(Key::GET_MORE_TACTICAL_BUTTON);
    runUntil([] { return !runner().IsRunning(int(Id::INTRODUCE_TACTICAL)); });
    EXPECT_FALSE(Pupil::IsBlocked());
}

TEST_F(ModeLessons, TwoThatAreDueAtOnceTakeTurns) {
    record({Id::OPEN_GACHA_CHARACTER_CHEST, Id::INTRODUCE_CHARACTER, Id::INTRODUCE_CHARACTER_COLLECTION});
    goToStage(1, 5);
    setOwned(MoneyType::TacticalTicket, 50);
    runner().StartQuickTutorial(Id::INTRODUCE_TACTICAL);
    hearTalk();
    runUntil([] { return !Pupil::PointedAt().empty(); });
    // Makes the rush lesson due while the hand of the tactical one is already pointing.
    raiseStall(1, 40);
    run(1);
    // The qualified call asks the base class's own version, which tells of the waiting lesson
    // apart from the quick one that is running.
    EXPECT_TRUE(runner().BaseTutorialManager::IsShowing()) << "the rush is due";
    EXPECT_FALSE(Pupil::IsTalkShown());
    // The second talk may begin once the first lesson is recorded and its windows are closed.
    followUntil([] { return knows(Id::INTRODUCE_TACTICAL); });
    closeWindows();
    hearTalk();
    followHandTo(Key::HOME_EVENT_RUSH_BUTTON);
}

TEST_F(ModeLessons, ALobbyThatIsClosedEndsItsLesson) {
    reachTheArena();
    // The condition acts as well as checks: as soon as the lobby stands open with no transition
    // running, it publishes the scene change, and it does so again on later checks until the
    // lesson has stopped.
    runUntil([&] {
        if (!Get<UIManager>().IsTransitioning() && Get<UIManager>().IsOpenedAModal())
            WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, true});
        return !runner().IsRunning(int(Id::INTRODUCE_ARENA));
    });
    EXPECT_FALSE(knows(Id::INTRODUCE_ARENA));
    expectFreeScreen();
}

TEST_F(ModeLessons, TheFifthStageTeachesBoxRushAndTacticalGear) {
    // The two survivor lessons would also be due at this stage, so they are recorded to leave the
    // box as the first one.
    record({Id::INTRODUCE_CHARACTER, Id::INTRODUCE_CHARACTER_COLLECTION});
    give({ResourceType::CharacterGachaBox, 10});
    goToStage(1, 5);
    hearTalk();
    followHandTo(Key::HOME_GACHA_BUTTON);
    followHandTo(Key::OPEN_1_GACHA_CHEST_BUTTON, "lesson-box");
    runUntil([] { return knows(Id::OPEN_GACHA_CHARACTER_CHEST); });
    raiseStall(1, 40);
    // Gets rid of what the opened box still shows, until the talk about the rush begins.
    followUntil(Pupil::IsTalkShown);
    hearTalk();
    followHandTo(Key::HOME_EVENT_RUSH_BUTTON, "lesson-rush");
    waitFor(ModalIds::RUSH_EVENT_GATE);
    closeWindows();

    for (int quest = 0; quest < 3; ++quest) claimStageQuest();  // the third pays a draw
    hearTalk();
    followHandTo(Key::HOME_LOOTING_BUTTON);
    followHandTo(Key::TACTICAL_BUTTON, "lesson-tactical-1");
    followHandTo(Key::GET_MORE_TACTICAL_BUTTON);
    followHandTo(Key::GACHA_TACTICAL_BUTTON, "lesson-tactical-2");
    followUntil([] { return knows(Id::INTRODUCE_TACTICAL); });
    // After the restart one piece must be worn, so the lesson's last step has been saved too.
    restart();
    EXPECT_EQ(loot().GetEquippedLootingTacticalEquipments().size(), 1);
}

TEST_F(ModeLessons, TheSixthStageBuysTheFirstPet) {
    setOwned(MoneyType::PetTicket, 15);
    goToStage(1, 6);
    // Other windows may come first, so the test follows until the hand has reached the pet button.
    followUntil([] { return Pupil::PointedAt() == "_openPetButton"; });
    followHandTo(Key::BATTLE_PET_BUTTON);
    followHandTo(Key::GACHA_BATTLE_PET_BUTTON, "lesson-pet");
    followUntil([] { return isOpen(ModalIds::LOOTING_PET); });
    EXPECT_TRUE(knows(Id::INTRODUCE_BATTLE_PET));
    EXPECT_FALSE(loot().GetLootingPetsData().empty());
}

TEST_F(ModeLessons, MarksAndHandsFollowWhatIsRecorded) {
    record({Id::MAP3_FIRST_CONVERSATION, Id::RECEIVE_LOOTING_CURRENCY, Id::SELECT_CHARACTER});
    goToStage(1, 3);
    // Hands and talks are switched off, which leaves the marks on the buttons as the thing to look
    // at.
    runner().DisableTutorial();
    raiseStall(4, 25);
    closeWindows();
    EXPECT_TRUE(find("until-taught/_graphic"));
    // No time passes between the record and the check, so the mark has to react to the record
    // itself and not to a later refresh.
    record({Id::LOOTING});
    EXPECT_FALSE(find("until-taught/_graphic"));

    press("modes/character/_entryBtn");
    EXPECT_FALSE(find("_petsButton/hint/_graphic"));
    give({ResourceType::Egg, 1});
    run(0.1f);
    EXPECT_TRUE(find("_petsButton/hint/_graphic"));
    press("_petsButton");
    EXPECT_TRUE(find("until-merged/tag"));
    EXPECT_FALSE(find("_mergeButton/hint/_graphic"));
    // The merge hint lives between two records: it appears when equipping is recorded and goes
    // when merging is.
    player().PlayerTrackingOperation->CompleteSoftTutorialId(TutorialSoftId::INTRODUCE_EQUIP_PET);
    EXPECT_TRUE(find("_mergeButton/hint/_graphic"));
    savePicture("lesson-marks");
    player().PlayerTrackingOperation->CompleteSoftTutorialId(TutorialSoftId::INTRODUCE_MERGE_PET);
    EXPECT_FALSE(find("_mergeButton/hint/_graphic"));
}

}  // namespace
}  // namespace Runtime
