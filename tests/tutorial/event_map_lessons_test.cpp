/*
 * Plays the lessons of the event map, from the host's greeting to the mini game, the managers, the
 * next stage and the packs. The fixture takes two lessons out of the player's record, and arrive()
 * walks through the greeting that the tests start with. After that a test gives currency or boxes
 * to make a lesson due, clears the windows that open by themselves and follows the hand. Other
 * tests check that a lesson waits for the offline earnings, or that it ends when the player leaves
 * the map.
 */
#include "core/util/Constants.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "event_offer/EventMapTest.h"
#include "tutorial/LessonTest.h"

namespace Runtime {
namespace {

struct EventMapLessons : Taught<EventMapTest> {
    using Id = TutorialId;
    using Key = TutorialKey;

    EventMapLessons() {
        unlock(UnlockFeatureType::EventOffer);
        forget({Id::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME, Id::INTRODUCE_LEVEL_UP_MANAGER_EVENT_OFFER});
    }

    // Hears the host out, visits the rewards and then the starter pack, in the order in which the
    // hand points at them. Ends with the windows closed, so that the caller goes on from the bare
    // map.
    void arrive(int visualId) {
        standOnMap(visualId);
        hearTalk("lesson-host-" + std::to_string(visualId));
        followHandTo(Key::HOME_EVENT_OFFER_REWARDS_BUTTON, "lesson-event-rewards");
        waitFor(ModalIds::EVENT_OFFER_STAGE_REWARDS);
        pressBack();
        followHandTo(std::string("event_offer_EventOfferStarterPack"), "lesson-event-pack");
        settle();
        EXPECT_TRUE(Get<UIManager>().IsOpenedAModal());
        closeWindows();
    }

    /// Closes what opens by itself, until the hand points.
    void waitForHand() {
        // Gives up after 60 rounds of half a second, or 30 seconds, without failing; the
        // followHandTo() that comes next reports a missing hand.
        for (int step = 0; step < 60 && Pupil::PointedAt().empty(); ++step) {
            if (Get<UIManager>().IsOpenedAModal()) pressBack();
            run(0.5f);
        }
    }
};

struct EventMapHosts : EventMapLessons, testing::WithParamInterface<int> {};

TEST_P(EventMapHosts, GreetOnceAndShowRewardsAndPack) {
    arrive(GetParam());
    // The second start finds the same map again, and the greeting must not be repeated.
    restart();
    run(1);
    EXPECT_FALSE(runner().IsShowing());
}
// Range leaves out its end, so the looks are 2, 3, 4 and 5; the tests below arrive with look 1.
INSTANTIATE_TEST_SUITE_P(Lessons, EventMapHosts, testing::Range(2, 6));

TEST_F(EventMapLessons, GameManagerAndTheNextStageAreTaught) {
    arrive(1);
    give(MoneyType::EventsOfferPlayCoin, 100);
    followHandTo(Key::EVENT_OFFER_MINI_GAME_HOME_BUTTON, "lesson-event-game-1");
    followHandTo(Key::EVENT_OFFER_MINI_GAME_PLAY_BUTTON, "lesson-event-game-2");
    EXPECT_LT(owned(MoneyType::EventsOfferPlayCoin), 100);
    EXPECT_TRUE(knows(Id::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME));
    run(10);
    closeWindows();

    buildStall(1);
    setOwned(MoneyType::EventCurrency, 100000);
    give({ResourceType::EventOfferGachaBox, 1}, 10);
    waitForHand();
    followHandTo(Key::HOME_EVENT_OFFER_MANAGER_BUTTON, "lesson-manager-1");
    // The manager is asked for instead of fixed, and its id becomes part of the button's key. The
    // assertion guards the uses of the pointer below.
    const auto manager = event().TryGetAnyUpgradableManager();
    ASSERT_TRUE(manager);
    followHandTo({Key::EVENT_OFFER_MANAGER_BUTTON, manager->Id}, "lesson-manager-2");
    followHandTo(Key::EVENT_OFFER_MANAGER_UPGRADE_BUTTON, "lesson-manager-3");
    EXPECT_EQ(manager->Level, 2);
    EXPECT_TRUE(knows(Id::INTRODUCE_LEVEL_UP_MANAGER_EVENT_OFFER));
    closeWindows();

    // The whole requirement of the next milestone is given, so it is reached whatever the player
    // has already earned towards it.
    give(MoneyType::EventRankCurrency, event().Progress().next.requireCurrencyMilestoneBigInt);
    waitForHand();
    followHandTo(Key::HOME_EVENT_OFFER_REWARDS_BUTTON);
    EXPECT_TRUE(knows(Id::INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD));
}

/// The figure of the new stage may still fly as they open.
TEST_F(EventMapLessons, TheNextStageWaitsForEarningsToBeClaimed) {
    arrive(1);
    buildStall(1, 3);
    // The automated stall earns during the hour away, which is what brings up the window with
    // offline rewards.
    gameplay().AutomateStallEventOffer(1);
    give(MoneyType::EventRankCurrency, event().Progress().next.requireCurrencyMilestoneBigInt);
    waitFor(ActivityIds::NEXT_STAGE_EVENT_OFFER);
    leaveFor(engine::TimeSpan::fromHours(1));
    waitFor(ModalIds::EVENT_OFFER_OFFLINE_REWARDS);
    // Five seconds are enough for a waiting lesson to push in, and the rewards window must still
    // be open after them.
    run(5);
    EXPECT_TRUE(Get<UIManager>().FindModal(ModalIds::EVENT_OFFER_OFFLINE_REWARDS));
    pressBack();
    waitForHand();
    followHandTo(Key::HOME_EVENT_OFFER_REWARDS_BUTTON);
}

/// The season may end while the hand points, or while a lesson waits for a window to close.
TEST_F(EventMapLessons, NoneFollowsThePlayerHome) {
    arrive(1);
    // The first round leaves while the hand points. The second has the rewards window open, so the
    // lesson is still waiting when the map is left.
    for (const bool waits : {false, true}) {
        if (waits) {
            closeWindows();
            enterMap();
            open(ModalIds::EVENT_OFFER_STAGE_REWARDS);
        }
        // Starting from zero makes the gift a fresh rise from 0 to 100 in both rounds, whatever
        // the first one left over.
        setOwned(MoneyType::EventsOfferPlayCoin, 0);
        give(MoneyType::EventsOfferPlayCoin, 100);
        if (!waits) runUntil([] { return !Pupil::PointedAt().empty(); });
        leaveMap();
        // Looks at each of 60 single frames, because a block that lasts for one frame would slip
        // through a check at the end.
        for (int frame = 0; frame < 60; ++frame) {
            ASSERT_FALSE(Pupil::IsBlocked()) << "waits " << waits << ", frame " << frame;
            step();
        }
    }
}

/// Each button stands for all packs of its place.
TEST_F(EventMapLessons, APackThatAStageBringsIsPointedAt) {
    arrive(1);
    // With this lesson recorded, the new stage leaves the hand to the pack and not to the rewards
    // button.
    record({Id::INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD});
    for (EventOfferPack& pack : const_cast<EventOfferTables&>(event().Tables()).packs)
        if (pack.iapProductId == IAPProductId::EventStallUnlockPack1) pack.unlockStage = 1, pack.shouldForceTuts = true;
    give(MoneyType::EventRankCurrency, event().Progress().next.requireCurrencyMilestoneBigInt);
    waitForHand();
    followHandTo(std::string("event_offer_EventStallUnlockPack1"));
    EXPECT_TRUE(
        knows(Id(TutorialConstants::GetTutorialIdForIntroduceEventOffPack(int(IAPProductId::EventStallUnlockPack1)))));
}

}  // namespace
}  // namespace Runtime
