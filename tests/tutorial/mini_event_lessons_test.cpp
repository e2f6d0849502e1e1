/*
 * Plays the first-move lessons of the boat, dice and reel events and the longer zombie hunt
 * lesson, which leads from the zone to the catch and on to wearing the zombie. The event tests
 * enter a game, follow the hand through one move and finish in followToTheInfo(). The hunt tests
 * share beginHunt() and reachTheCatch() and then part ways: a normal catch, a held press, a season
 * that ends too early, and a restart in the middle.
 */
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "events/MiniEventTest.h"
#include "events/mini_events/zombie_hunt/ZombieHuntGameplayModal.h"
#include "tutorial/LessonTest.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

struct MiniEventLessons : Taught<MiniEventTest> {
    using Id = TutorialId;
    using Key = TutorialKey;

    MiniEventLessons() {
        unlock(UnlockFeatureType::MiniGameEvent);
        // Just these two are taken out of the record; the other lessons stay as the fixture has
        // recorded them.
        forget({Id::INTRODUCE_ZOMBIE_HUNT, Id::INTRODUCE_EQUIP_ZOMBIE});
    }

    static PlayerLootingOperation& loot() { return *player().PlayerLootingOperation; }

    /// A first move may win something that waits for a tap.
    void followToTheInfo(EventId event, Key info, const std::string& picture) {
        // Looks for the hand for up to 60 rounds of 0.3 seconds, or 18 seconds. Meanwhile a prize
        // is tapped away, but not while the lesson blocks the screen.
        for (int step = 0; step < 60 && Pupil::PointedAt().empty(); ++step) {
            for (const char* prize : {"_clickOpenDiceButton", "_claimBlackMaskButton"})
                if (find(prize) && !Pupil::IsBlocked()) tap("540 500");
            run(0.3f);
        }
        followHandTo(info, picture);
        // The info window depends on the event and on the look of its season, so its id is worked
        // out here.
        waitFor(ModalIds::GetMiniEventGameplayInfo(event, MiniEventClaims::Season(event).VisualId()));
        EXPECT_FALSE(runner().IsShowing());
    }

    void openHunt() {
        engine::run(Route::Follow(Route::Scene(GameSceneType::LootingGame)));
        waitFor("_zombieHuntEventControl/_clickButton");
        press("_zombieHuntEventControl/_clickButton");
        waitUntilLoaded();
    }

    // The event has to run before its button can be pressed in the looting scene. The gems are
    // gone, so the steps that follow must work without any.
    void beginHunt() {
        startEvent(EventId::ZombieHunt);
        setOwned(MoneyType::Gem, 0);
        openHunt();
        press("_claimStartRewardButton");
    }

    // Talks and taps have to alternate in this order. Stops before the catch itself, which each
    // caller ends in its own way.
    void reachTheCatch() {
        hearTalk();
        followHandTo(Key::ZOMBIE_HUNT_ZONE_BUTTON, "lesson-hunt-1");
        followHandTo(Key::ZOMBIE_HUNT_ZONE_START_BUTTON);
        hearTalk();
        followHandTo(Key::ZOMBIE_HUNT_ZONE_FOCUS_TARGET_BUTTON, "lesson-hunt-2");
        hearTalk();
        run(1);
        savePicture("lesson-hunt-3");
    }
};

struct BoatLessons : MiniEventLessons, testing::WithParamInterface<int> {};

TEST_P(BoatLessons, TheStartCoinsDigAWholeBoat) {
    enterGame(EventId::BoatBreaker, GetParam());
    const PlayerBoatBreakerEventOperation& board = *player().PlayerBoatBreakerEventOperation;
    const int boat = board.Row().tutBoatIndex;
    // The number of slots comes from the board, so the loop digs up the whole boat in either look.
    // For a boat of three it taps slots 0, 1 and 2 and draws the picture at slot 1.
    for (int slot = 0; slot < int(board.BoatPositions().at(boat).size()); ++slot)
        followHandTo({Key::BOAT_BREAKER_SLOT, slot}, slot == 1 ? "lesson-boat-1" : "");
    followHandTo(Key::BOAT_BREAKER_BOAT, "lesson-boat-2");
    EXPECT_TRUE(board.IsClaimedBoatRevealed(boat));
    followToTheInfo(EventId::BoatBreaker, Key::BOAT_BREAKER_REWARD_MILESTONE, "lesson-boat-3");
}
INSTANTIATE_TEST_SUITE_P(Looks, BoatLessons, testing::Values(1, 2));

TEST_F(MiniEventLessons, DiceShowTheirFirstMove) {
    enterGame(EventId::EasterEgg);
    followHandTo(Key::EASTER_EGG_ROLL, "lesson-dice");
    followToTheInfo(EventId::EasterEgg, Key::EASTER_EGG_REWARD_MILESTONE, "");
}

TEST_F(MiniEventLessons, ReelsShowTheirFirstMove) {
    enterGame(EventId::SlotMachine);
    followHandTo(Key::SLOT_MACHINE_SPIN, "lesson-reels");
    followToTheInfo(EventId::SlotMachine, Key::SLOT_MACHINE_REWARD_MILESTONE, "");
}

TEST_F(MiniEventLessons, TheFirstZombieCannotBeMissedAndIsWorn) {
    beginHunt();
    reachTheCatch();
    followHandTo(Key::ZOMBIE_HUNT_GAMEPLAY_CATCH_BUTTON, "lesson-hunt-4");
    waitFor(ModalIds::ZOMBIE_HUNT_RESULT_SINGLE);
    EXPECT_TRUE(knows(Id::INTRODUCE_ZOMBIE_HUNT));
    EXPECT_FALSE(Pupil::IsBlocked());
    // Closes what lies above the hunt window and keeps that window, because the next step needs
    // its zone's close button.
    WorldMessenger::Publish(UIScope{},
                            HideModalsAboveMessage(false, Get<UIManager>().FindModal(ModalIds::ZOMBIE_HUNT_EVENT)));
    followHandTo(Key::ZOMBIE_HUNT_ZONE_CLOSE_BUTTON, "lesson-zombie-1");
    followHandTo(Key::LOOTING_ZOMBIE_COLLECTION_BUTTON, "lesson-zombie-2");
    hearTalk();
    followHandTo({Key::LOOTING_ZOMBIE_ITEM_BUTTON, int64_t(0)}, "lesson-zombie-3");
    followHandTo(Key::LOOTING_ZOMBIE_EQUIP_BUTTON);
    restart();
    EXPECT_TRUE(knows(Id::INTRODUCE_EQUIP_ZOMBIE));
    // One zombie must be worn: if a single one was caught, the unequipped list has 0 entries and
    // the full list 1.
    EXPECT_EQ(loot().ListLootingZombiePetsButNotEquipped().size() + 1, loot().ListLootingZombiePets().size());
}

TEST_F(MiniEventLessons, APressWithoutAClickEndsTheCatchLesson) {
    beginHunt();
    reachTheCatch();
    runUntil([] { return Pupil::PointedAt() == "_pauseButton"; }, 15);
    // The finger stays down on the button, so the catch has to end by the press and not by a
    // click.
    engine::run(engine::finger::hold("_pauseButton", 4));
    waitFor(ModalIds::ZOMBIE_HUNT_RESULT_SINGLE);
    run(0.1f);
    EXPECT_TRUE(knows(Id::INTRODUCE_ZOMBIE_HUNT));
    EXPECT_FALSE(Pupil::IsBlocked());
}

TEST_F(MiniEventLessons, WhoseHuntEndsBeforeTheFirstCatchLearnsToWearZombiesLater) {
    beginHunt();
    hearTalk();
    skipHours(24 * 6);
    // Both must be gone, the hunt window and the quick lesson, since a lesson left behind would go
    // on blocking the screen.
    runUntil([] { return !find(ModalIds::ZOMBIE_HUNT_EVENT) && !runner().QuickTut().IsShowing(); });
    run(5);
    EXPECT_FALSE(knows(Id::INTRODUCE_EQUIP_ZOMBIE));
    EXPECT_FALSE(Pupil::IsBlocked());
}

TEST_F(MiniEventLessons, ACatchRecordsTheLessonThatWasCutShort) {
    beginHunt();
    // Cuts the lesson off before it is recorded. The second visit then presses the buttons itself
    // and waits for no hand.
    restart();
    closeWindows();
    openHunt();
    for (const char* button : {"_zoneButtons[0]", "_startExploreButton", "_catchButtons[0]"}) {
        waitFor(button);
        press(button);
    }
    const auto game = Get<UIManager>().CurrentModal().as<ZombieHuntGameplayModal>();
    // Waiting for a moment when a catch is possible and stopping the game there makes the tap
    // below a sure hit.
    runUntil([&] { return game->IsCanCatch(); });
    game->StopForTut();
    EXPECT_FALSE(knows(Id::INTRODUCE_ZOMBIE_HUNT));
    // The lesson is unknown right before this tap and known right after it, so the catch itself
    // records it.
    tap("_pauseButton");
    EXPECT_TRUE(knows(Id::INTRODUCE_ZOMBIE_HUNT));
}

}  // namespace
}  // namespace Runtime
