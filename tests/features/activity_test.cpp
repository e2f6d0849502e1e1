/*
 * Follows a recurring activity in which working stalls drop coins, the coins fill a track of
 * milestones, and a premium pass can be bought on top. The main stages and the event world each
 * run an activity with its own coins and premium, and the bool passed to IsEventActive and
 * IsPremiumUnlocked picks one: true for the main stages, false for the event world. On the main
 * stages a new activity begins every two hours and is over within half an hour, which explains the
 * odd hours skipped here. Several tests let the activity end between the payment and its delivery.
 */
#include "core/messages/ProgressMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "engine/services/Store.h"
#include "event_offer/EventMapTest.h"
#include "features/DailyTest.h"
#include "features/activity/ActivityCoins.h"
#include "features/activity/ActivityView.h"
#include "features/activity/IntervalActivityModalData.h"
#include "shop/purchase/IAPManager.h"

namespace Runtime {
namespace {

constexpr MoneyType ACTIVITY_COIN = MoneyType::IntervalActivePassCoin;
const std::string ACTIVITY_BUTTON = "_intervalActivityEventItemControl/_clickButton";

struct ActivityEvent : DailyTest {
    ActivityEvent() { reach(UnlockFeatureType::IntervalActivity); }

    // Counts the spots that hold coins, not the coins themselves: a spot worth 4 adds one.
    static int waiting() {
        int coins = 0;
        for (const auto& spot : engine::scene().findAll<SpawnIntervalActivityCoinPoint>())
            coins += spot->CoinPoint() > 0;
        return coins;
    }
    /// As if the stall had finished something after so many seconds.
    static void finishAfter(float seconds, int stallId = 1) {
        // Time is moved on for the whole container, but only the given stall is asked for a drop.
        // Seconds given for one stall may therefore serve another.
        const auto map = engine::scene().find<SpawnIntervalActivityCoinContainer>();
        map->UpdateTime(seconds);
        map->CheckGen(stallId, {});
    }
};

TEST_F(ActivityEvent, WorkingStallsDropCoinsThatFlyToItsButton) {
    raiseStall(1, 1);
    restart();
    markOffersAsSeen();
    closeWindows();
    // Gives the stall up to 600 steps of 0.1 seconds, a minute of play, and stops at the first
    // drop.
    for (int tenths = 0; tenths < 600 && !find("_visualCoinContainer"); ++tenths) step(0.1f);
    ASSERT_TRUE(find("_visualCoinContainer"));
    const std::string amount = text("_visualCoinContainer/_coinPointText");
    tap("_visualCoinContainer/_clickButton");
    EXPECT_EQ(owned(ACTIVITY_COIN).toString(), amount);
    // The coins are owned at once, but the button still shows 0 because they are on their way. It
    // catches up after the rest, so a check of the label needs that wait.
    EXPECT_EQ(text(ACTIVITY_BUTTON + "/_currentProgressText"), "0/15");
    rest(3);
    EXPECT_EQ(text(ACTIVITY_BUTTON + "/_currentProgressText"), amount + "/15");
    restart();
    EXPECT_EQ(owned(ACTIVITY_COIN).toString(), amount);
}

TEST_F(ActivityEvent, CoinsNeedTimeAndRoomAndANewEventClearsThem) {
    finishAfter(50, 3);
    EXPECT_EQ(waiting(), 0) << "the stall is locked";
    raiseStall(3, 1);
    // No time and then five seconds yield a single drop between them, so the stall cannot drop at
    // every finished item.
    finishAfter(0);
    finishAfter(5);
    EXPECT_EQ(waiting(), 1);
    // Four long waits add only two drops, because three is the most that wait at stall 1.
    for (int i = 0; i < 4; ++i) finishAfter(50);
    EXPECT_EQ(waiting(), 3);
    // Four more tries at stalls 2 and 3 raise the count from 3 to 5 only. Leaving for another
    // scene and coming back must not change it.
    for (const int stallId : {2, 3, 2, 3}) finishAfter(50, stallId);
    for (const GameSceneType scene : {GameSceneType::LootingGame, GameSceneType::DefaultGame}) {
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{scene, false});
        settle();
    }
    EXPECT_EQ(waiting(), 5) << "they wait for a player who was elsewhere";
    closeWindows();
    savePicture("activity-coins");

    ActivityEvents().UnlockPremium(true);
    const auto spot = find("_visualCoinContainer")->findAbove<SpawnIntervalActivityCoinPoint>();
    // Read before the clicks, so the check does not depend on what the spot holds afterwards. Both
    // clicks together must bring exactly twice this, for example 8 for a spot of 4.
    const int amount = spot->CoinPoint();
    spot->Click();
    spot->Click();
    EXPECT_EQ(owned(ACTIVITY_COIN), 2 * amount);

    finishAfter(50, spot->StallId());
    // A short step leaves the new drop freshly made when the event is cleared, so that coins still
    // appearing are checked as well as those that lie waiting.
    step(0.2f);
    ActivityEvents().ClearEventData(false);
    ASSERT_TRUE(ActivityEvents().TryTriggerEvent(2, false).isTriggered);
    rest();
    EXPECT_EQ(waiting(), 0);
    EXPECT_FALSE(find("_visualCoinContainer"));
    EXPECT_FALSE(find("prefab-spawn-activity-coin"));

    finishAfter(50, 3);
    EXPECT_EQ(waiting(), 1);
    skipHours(0.5);
    EXPECT_EQ(waiting(), 0) << "the event has ended";
}

TEST_F(ActivityEvent, SellsPremiumWhileItRunsAndReturnsByItself) {
    int ends = 0;
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<IntervalActivityEventEndedMessage>(DataScope{}, [&] { ++ends; });
    setOwned(ACTIVITY_COIN, 50);
    EXPECT_TRUE(find(ACTIVITY_BUTTON + "/_canClaim"));
    press(ACTIVITY_BUTTON);
    waitFor(ModalIds::INTERVAL_ACTIVITY_EVENT_INFO);
    savePicture("activity-info");
    press("ui-modal-interval-activity-event-info/_closeButton");
    // Of the 50 coins, 40 have gone into earlier steps, the first of which takes 15. The remaining
    // 10 count towards a step of 25.
    EXPECT_EQ(text("_step/_progressSlider"), "10/25");
    const BigInt gems = owned(MoneyType::Gem);
    press("_tracks/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 3);
    rest(2);
    fit.savePictures("activity");
    press("_activateButton");
    savePicture("activity-sale");

    skipHours(0.5);
    EXPECT_EQ(ends, 1);
    // The sale window outlived the activity. Its button must answer with a message and never start
    // a purchase, which is why nothing may be pending.
    press("ui-modal-interval-activity-sale-event/_buyButton");
    EXPECT_EQ(lastToast, "This activity has ended.");
    EXPECT_FALSE(Get<IAPManager>().IsPending());
    press("ui-modal-interval-activity-sale-event/_closeButton");
    EXPECT_EQ(text("_remainTimeText"), "This activity has ended.");
    EXPECT_FALSE(find("_tracks/_claimButton"));
    savePicture("activity-over");
    closeWindows();
    EXPECT_FALSE(find(ACTIVITY_BUTTON));
    // Half an hour has passed already, so this makes 1.9 hours and the button is still away. The
    // last 0.1 completes the two hours, and the next activity starts with no coins.
    skipHours(1.4);
    EXPECT_FALSE(find(ACTIVITY_BUTTON));
    skipHours(0.1);
    EXPECT_EQ(owned(ACTIVITY_COIN), 0);

    setOwned(ACTIVITY_COIN, 500);
    press(ACTIVITY_BUTTON);
    EXPECT_EQ(text("_step/_progressSlider"), "Max");
    press("_activateButton");
    buyInStore("ui-modal-interval-activity-sale-event/_buyButton");
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_FALSE(find("_salePanel"));
    heard.dispose();
    restart();
    EXPECT_TRUE(ActivityEvents().CanClaimMilestone(true, 1, true));
    // Premium belongs to one activity: it survived the plain restart above, but not the change to
    // a later activity.
    restart(days(9));
    EXPECT_TRUE(ActivityEvents().IsEventActive(true));
    EXPECT_FALSE(ActivityEvents().IsPremiumUnlocked(true));
}

TEST_F(ActivityEvent, PremiumPaidAfterTheEndGoesToTheNextEventOnly) {
    open(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE, make<IntervalActivityModalData>(true));
    press("ui-modal-interval-activity-sale-event/_buyButton");
    // The purchase has been started but not answered, so the activity ends while the store still
    // holds the payment.
    skipHours(0.5);
    ASSERT_FALSE(ActivityEvents().IsEventActive(true));
    expectTrouble("Cannot unlock premium - Event not active");
    answerStore();
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_EQ(lastToast, "Your premium starts with the next activity.");
    restart();
    // With the half hour above this is 2.1 hours, just inside the next activity. The restart
    // before it shows that the promised premium was saved, and another 2.1 hours show that it is
    // used up after one activity.
    skipHours(1.6);
    EXPECT_TRUE(ActivityEvents().IsEventActive(true));
    EXPECT_TRUE(ActivityEvents().IsPremiumUnlocked(true));
    EXPECT_FALSE(ActivityEvents().IsPremiumUnlocked(false));
    skipHours(2.1);
    EXPECT_TRUE(ActivityEvents().IsEventActive(true));
    EXPECT_FALSE(ActivityEvents().IsPremiumUnlocked(true));
}

TEST_F(ActivityEvent, PremiumThatIsDeliveredLateIsNotSoldAgain) {
    open(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE, make<IntervalActivityModalData>(true));
    // Hands over a paid product with no press on the buy button, as a store does with an earlier
    // purchase. The open sale window has to close by itself, or the pass could be bought twice.
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "IntervalActivityPass", "late", false});
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_TRUE(ActivityEvents().IsPremiumUnlocked(true));
    EXPECT_FALSE(find(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE));
}

TEST_F(ActivityEvent, PremiumPaidWhileTheClockRanAheadStaysOnceItIsRight) {
    setOwned(ACTIVITY_COIN, 15);
    // A day is twelve whole rounds of two hours, so the clock lands in another running activity,
    // with its own empty purse.
    skipHours(24);
    ASSERT_TRUE(ActivityEvents().IsEventActive(true));
    EXPECT_EQ(owned(ACTIVITY_COIN), 0);
    ActivityEvents().UnlockPremium(true);
    skipHours(-24);
    EXPECT_EQ(owned(ACTIVITY_COIN), 15);
    EXPECT_TRUE(ActivityEvents().IsPremiumUnlocked(true));
    // The premium went to the activity that the right clock shows. Going ahead again must not find
    // a second one there.
    skipHours(24);
    EXPECT_FALSE(ActivityEvents().IsPremiumUnlocked(true)) << "it was paid once";
}

TEST_F(ActivityEvent, TheEventWorldHasOneOfItsOwn) {
    ASSERT_TRUE(ActivityEvents().IsEventActive(false)) << "it began with the season";
    // A running activity cannot be triggered over. The same call succeeds in the coin test only
    // after ClearEventData.
    EXPECT_FALSE(ActivityEvents().TryTriggerEvent(2, false).isTriggered);
    open(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE, make<IntervalActivityModalData>(false));
    buyInStore("ui-modal-interval-activity-sale-event/_buyButton");
    EXPECT_TRUE(ActivityEvents().IsPremiumUnlocked(false));
    EXPECT_FALSE(ActivityEvents().IsPremiumUnlocked(true));
}

using EventMapActivity = EventMapTest;

TEST_F(EventMapActivity, PremiumPaidWhileTheSeasonEndsSaysWhenItStarts) {
    unlock(UnlockFeatureType::IntervalActivity);
    standOnMap();
    open(ModalIds::INTERVAL_ACTIVITY_EVENT_SALE, make<IntervalActivityModalData>(false));
    press("ui-modal-interval-activity-sale-event/_buyButton");
    // Two questions stand between the buy button and the store, and the first is passed by its
    // cancel button. The panel awaited below shows that the store has been reached.
    press(std::string(ModalIds::CONFIRM_ACTION_CUSTOM_2) + "/cancelButton");
    press(std::string(ModalIds::CLAIM_VIP_COIN_CONFIRM) + "/_confirmButton");
    runUntil([] { return bool(find("test-panel")); });
    skipHours(24 * 6);
    run(2);
    expectTrouble("Cannot unlock premium - Event not active");
    answerStore();
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_EQ(lastToast, "Your premium starts with the next activity.");
    closeWindows();
    awaitHome();
}

TEST_F(EventMapActivity, LastsToTheLastHourOfASeasonThatWasPreparedADayEarly) {
    unlock(UnlockFeatureType::IntervalActivity);
    beginSeason();
    // After six days the second season is already prepared, though the first still has time left.
    // The activity must last for the season's real end, not for a week counted from this moment.
    skipHours(24 * 6);
    runUntil([] { return event().EventId() == 2; });
    skipHours(24 * 7 - 2);
    closeWindows();
    enterMap();
    setOwned(MoneyType::IntervalActivePassEventCoin, 50);
    EXPECT_TRUE(find(ACTIVITY_BUTTON + "/_canClaim"));
    // Two hours short of the week the activity still ran and its coins could be claimed; one hour
    // later it must be over.
    skipHours(1);
    EXPECT_FALSE(ActivityEvents().IsEventActive(false));
}

}  // namespace
}  // namespace Runtime
