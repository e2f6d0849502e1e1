/*
 * Checks the gifts that bring a player back: the daily streak, gifts that refill by the hour, the
 * seven days of gifts, and the comeback period after a long absence. The tests move the clock in
 * different ways, and the choice matters: skip() keeps the game open, leaveFor() sends it to the
 * background, and restart() loads it again from its save. Claims are often clicked twice and gems
 * are compared before and after, so a reward paid twice shows up as a wrong sum. Some tests write
 * into the saved documents directly to set up states that would take long to play.
 */
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/Slider.h"
#include "engine/services/Notifications.h"
#include "features/DailyTest.h"
#include "features/reminders/PushNotificationManager.h"

namespace Runtime {
namespace {

using Streak = DailyTest;

TEST_F(Streak, IsClaimedFromTheMenuAndGrowsWithTheWindowOpen) {
    reach(UnlockFeatureType::OnlineStreak);
    press("_menuBtn");
    EXPECT_EQ(dotOn("_onlineStreakButton"), 2);
    press("_onlineStreakButton");
    const std::string crowbars = text("_items[1]/_rewardsContainer");
    // The window is left open over midnight, so its contents have to change without being opened
    // again.
    skipMidnights();
    rest();
    EXPECT_NE(text("_items[1]/_rewardsContainer"), crowbars) << "the first claim pays a chest for each day";
    clickTwice("ui-modal-online-streak/_claimButton");
    settle();
    EXPECT_TRUE(find(ModalIds::GACHA_PRESENTING));
    restart(days(1));
    closeWindows();

    open(ModalIds::ONLINE_STREAK);
    // Day 1 became day 2 at the midnight above, and the restart a day later makes it 3. The next
    // midnight passes with the window open and must show 4 at once.
    EXPECT_EQ(text("_dayText"), "3");
    skipMidnights();
    EXPECT_EQ(text("_dayText"), "4");
    fit.savePictures("streak");
    const BigInt gems = owned(MoneyType::Gem);
    press("ui-modal-online-streak/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 15);
    EXPECT_TRUE(find("_disableButton"));
}

TEST_F(Streak, WaitsAtItsTopAndBreaksOnAMissedDay) {
    unlock(UnlockFeatureType::OnlineStreak);
    // Each row skips some midnights and then names the streak expected. One midnight adds a day
    // and two break the streak, so {2, 1} falls from 2 back to 1. At 7 it waits, and even three
    // midnights leave it there while the top is unclaimed. The claim is made after the row's
    // check, so it shows in the next row, which starts again at 1.
    const struct {
        int midnights, streak;
        bool claimsTop = false;
    } weeks[] = {{1, 2}, {2, 1}, {1, 2}, {1, 3}, {1, 4}, {1, 5}, {1, 6}, {1, 7}, {1, 7}, {3, 7, true}, {1, 1}, {1, 2}};
    for (const auto& day : weeks) {
        skipMidnights(day.midnights);
        EXPECT_EQ(daily().CurrentDailyStreak(), day.streak);
        if (day.claimsTop) daily().ClaimDailyStreakReward(7);
    }
    // Neither the jump back nor the return may count as a missed or a new day, so the streak of 2
    // stays through both.
    skip(days(-400));  // a phone whose battery was empty
    EXPECT_EQ(daily().CurrentDailyStreak(), 2);
    skip(days(400));
    EXPECT_EQ(daily().CurrentDailyStreak(), 2);
    // A saved streak above the table is brought down to its last day, 7, instead of looking for a
    // reward that does not exist.
    player().PlayerData->DailyRewards()->CurrentOnlineStreak = 30;  // of a longer table
    skipMidnights();
    EXPECT_EQ(daily().CurrentDailyStreak(), 7);
}

TEST_F(Streak, GoesOnForAPlayerWhoWasLoadedAfterTheLaunch) {
    player().PlayerData->DailyRewards()->IsTriggeredOnlineStreak = true;
    player().Save(true);
    // Reloads the player's data without restarting the game. The streak must still follow the
    // midnight of the player who is loaded now.
    finish(DataUtils::ReloadGame());
    skipMidnights();
    EXPECT_EQ(daily().CurrentDailyStreak(), 2);
}

using ClaimHours = DailyTest;

TEST_F(ClaimHours, PayOnceAndRefillByTheClock) {
    reach(UnlockFeatureType::ClaimHours);
    press("_menuBtn");
    EXPECT_EQ(dotOn("_claimHoursButton"), 2);
    press("_claimHoursButton");
    const BigInt gems = owned(MoneyType::Gem);
    // Two clicks in one frame may pay 4 gems only once. The later claim of everything must not pay
    // this entry again either.
    clickTwice("_itemControls[1]/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 4);
    press("_itemControls[1]/_turnOffButton");
    press("_claimAllButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 4);
    EXPECT_FALSE(find("_claimAllButton")->get<Button>()->interactable);

    restart(engine::TimeSpan::fromHours(1));
    closeWindows();
    // One hour after the claims nothing is ready, neither for a reminder nor for the button that
    // claims all.
    EXPECT_FALSE(daily().CanNotiClaimHour(2));
    open(ModalIds::CLAIM_HOURS);
    EXPECT_FALSE(find("_claimAllButton")->get<Button>()->interactable);
    leaveFor(engine::TimeSpan::fromHours(1));
    // One frame only: the button has to be right as soon as the player returns, not after a later
    // refresh.
    step();
    EXPECT_TRUE(find("_claimAllButton")->get<Button>()->interactable) << "from the first frame on";
    // Two hours have passed since the claim, and the slider stands at half, so this entry refills
    // in four hours.
    EXPECT_NEAR(find("_itemControls[1]/_progressSlider")->get<engine::Slider>()->value(), 0.5f, 0.01f);
    fit.savePictures("claim-hours");
}

TEST_F(ClaimHours, RemindOnlyWhileTheirBellIsOn) {
    // Stands in for the device's notifications and counts what is scheduled. cancelAll() sets the
    // count back to zero, so the count shows what is still planned and not all that was ever
    // scheduled.
    struct Reminders : engine::Notifications {
        int count = 0;
        bool hasPermission() const override { return true; }
        Task<> requestPermission() override { return {}; }
        void schedule(const std::string&, const std::string&, double, double, const std::string&,
                      const std::string&) override {
            ++count;
        }
        void cancelAll() override { count = 0; }
    } reminders;
    reach(UnlockFeatureType::ClaimHours);
    open(ModalIds::CLAIM_HOURS);
    // Puts the counter in place of the real service for the rest of this test. It is declared
    // after reminders and is therefore destroyed first, so the service never points to a counter
    // that is gone.
    const engine::Provided<engine::Notifications> provided(reminders);
    // Coming back and leaving again makes the manager plan its reminders anew, and the result is
    // how many it planned.
    const auto leave = [&] {
        Get<PushNotificationManager>().onFocus(true);
        Get<PushNotificationManager>().onFocus(false);
        return reminders.count;
    };
    // Reminders that have nothing to do with these gifts are counted first, and the later checks
    // look only at the difference from this number.
    const int others = leave();
    press("_itemControls[1]/_claimButton");
    EXPECT_EQ(leave(), others + 1);
    press("_itemControls[1]/_turnOffButton");
    EXPECT_EQ(leave(), others);
    closeWindows();

    reach(UnlockFeatureType::OnlineStreak);
    open(ModalIds::ONLINE_STREAK);
    press("ui-modal-online-streak/_claimButton");
    // The bell of the hourly gift is still off, so the one extra reminder can only come from the
    // streak.
    EXPECT_EQ(leave(), others + 1) << "the streak's next day";
}

using SevenDays = DailyTest;

TEST_F(SevenDays, GiveGemsInPlaceOfGearThatIsNoBetter) {
    unlock(UnlockFeatureType::SevenDaysReward);
    const auto same = player().PlayerResourceOperation->CreateNewEquipmentByArenaItemPack(1);
    // The player already owns gear like that of the last gift, so the gift has to turn into 150
    // gems.
    player().PlayerLootingOperation->AddLootingEquipment(same);
    // Takes the gifts up to day 6, which leaves only index 6, the seventh, for the ad below.
    daily().WatchAdsSevenDaysRewards(6);
    markSessionOffersAsSeen();
    open(ModalIds::SEVEN_DAYS_REWARD);
    const BigInt gems = owned(MoneyType::Gem);
    watchAd("_itemControls[6]/_adsButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 150);
    EXPECT_EQ(text("ui-modal-seven-days-rewards/_remainTimeText"), "") << "no day is left to wait for";
    EXPECT_FALSE(find("_sevenDaysRewardItemControl/_clickButton"));
}

TEST_F(SevenDays, OpenByThemselvesAndAdsTakeDaysEarly) {
    unlock(UnlockFeatureType::SevenDaysReward);
    EXPECT_TRUE(player().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::PACK_SEVEN_DAYS));
    // Three days pass with the game closed, yet the gifts move on by one day only, to day 2.
    restart(days(3));
    waitFor(ModalIds::SEVEN_DAYS_REWARD);
    markSessionOffersAsSeen();
    rest(1.5f);
    EXPECT_EQ(text("_titleText"), "GIFTS: DAY 2") << "days away don't count";
    const BigInt gems = owned(MoneyType::Gem);
    clickTwice("ui-modal-seven-days-rewards/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 20);
    closeWindows();

    EXPECT_EQ(dotOn("_sevenDaysRewardItemControl"), 1);
    press("_sevenDaysRewardItemControl/_clickButton");
    // An ad that is not watched to its reward must claim nothing, so the count stays at the 2 days
    // claimed above.
    watchAd("_itemControls[2]/_adsButton", false);
    EXPECT_EQ(daily().SevenDaysRewardsClaimed(), 2);
    watchAd("_itemControls[2]/_adsButton");
    watchAd("_itemControls[3]/_adsButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 70);
    // Ads have taken days 3 and 4 ahead of time while the calendar is still at day 2. A normal
    // claim must not set the count back to 2.
    daily().ClaimSevenDaysRewards();
    EXPECT_EQ(daily().SevenDaysRewardsClaimed(), 4) << "never back";
    // Days are skipped one by one because several at once would count as a single day. These three
    // lead from day 2 to day 5.
    for (int day = 3; day <= 5; ++day) skip(days(1));
    rest(2);
    fit.savePictures("seven-days");
    restart();
    EXPECT_EQ(daily().SevenDaysRewardsClaimed(), 4);

    // Four more days would lead to day 9, but the title has to stop at 7 and no waiting time may
    // be shown.
    for (int day = 6; day <= 9; ++day) skip(days(1));
    closeWindows();
    open(ModalIds::SEVEN_DAYS_REWARD);
    EXPECT_EQ(text("_titleText"), "GIFTS: DAY 7");
    EXPECT_EQ(text("ui-modal-seven-days-rewards/_remainTimeText"), "") << "no eighth day comes";
}

TEST_F(SevenDays, AreNotCoveredByTheOfferAfterAnAd) {
    unlock(UnlockFeatureType::SevenDaysReward);
    daily().ClaimSevenDaysRewards();
    daily().WatchAdsSevenDaysRewards(2);
    open(ModalIds::SEVEN_DAYS_REWARD);
    // The offer that follows an ad is held back while this window is open, since it would cover
    // the gifts still to be taken.
    for (const char* button : {"_itemControls[2]/_adsButton", "_itemControls[3]/_adsButton"}) {
        watchAd(button);
        rest();
        EXPECT_FALSE(find(ModalIds::SHOP_OFFER_ADS));
    }
    pressBack();
    waitFor(ModalIds::SHOP_OFFER_ADS);
    pressBack();
    rest();
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal()) << "one offer for both ads";
}

TEST_F(SevenDays, StandInTheShopAndTheNextCycleWaitsForItsWorld) {
    reach(UnlockFeatureType::ClaimHours);
    press("modes/shop/_entryBtn");
    press("ui-modal-shop/tab-0");
    rest();
    savePicture("seven-days-shop");
    press("seven-days/_claimButton");
    EXPECT_TRUE(find(ModalIds::SEVEN_DAYS_REWARD));
    daily().WatchAdsSevenDaysRewards(7);
    EXPECT_FALSE(find("seven-days/_claimButton"));
    // Everything is claimed, but the player's world does not yet allow another cycle.
    EXPECT_FALSE(daily().CheckAndTriggerSevenDayRewards());

    PlayerData& saved = *player().PlayerData;
    // Written straight into the save to reach a far world without travelling there, and set back
    // at the end because no journey was made.
    saved.World()->CurrentWorldId = 9;
    for (const int cycle : {1, 2}) {
        EXPECT_TRUE(daily().CheckAndTriggerSevenDayRewards());
        // A second call before the gifts are claimed must change nothing, or it would skip a
        // cycle. Claiming all seven opens the way to the next one.
        EXPECT_FALSE(daily().CheckAndTriggerSevenDayRewards()) << "not before it is claimed";
        EXPECT_EQ(daily().SevenDaysRewardType(), cycle);
        daily().WatchAdsSevenDaysRewards(7);
    }
    // A saved cycle beyond the table has no successor, so the call must refuse and not read past
    // the end.
    saved.DailyRewards()->SevenDaysRewardType = 8;  // of a longer table
    EXPECT_FALSE(daily().CheckAndTriggerSevenDayRewards());
    saved.World()->CurrentWorldId = 1;
}

TEST_F(SevenDays, GoOnWithTheNextCycleForAPlayerWhoNeverClosesTheGame) {
    goToStage(2, 1);
    finishSevenDays();
    player().PlayerData->DailyRewards()->SevenDaysRewardType = 0;
    open(ModalIds::SEVEN_DAYS_REWARD);
    // The window stays open while the game sleeps for a day. On return it has to show the next
    // cycle, whose first gift is worth 40 gems.
    leaveFor(days(1));
    rest();
    const BigInt gems = owned(MoneyType::Gem);
    press("ui-modal-seven-days-rewards/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 40) << "the first gift of the second cycle";
    closeWindows();
    EXPECT_EQ(dotOn("_sevenDaysRewardItemControl"), 1);
}

// Starts where the seven days of gifts are already finished, so that their window does not open
// among those of the comeback.
struct ComebackTest : DailyTest {
    ComebackTest() {
        goToStage(1, 2);
        finishSevenDays();
    }
    static PlayerReturnRewardOperation& comeback() { return *player().PlayerReturnRewardOperation; }
    void stayAway(double count) {
        // The absence is measured from the last noted time, so that is set to now before the
        // restart. Otherwise the days would be counted from some earlier note, and lengths such as
        // 6.9 and 7.1 could not be told apart.
        player().PlayerGeneralOperation->SetGeneralLastOnlineTime(Get<TimeManager>().Now());
        restart(days(count));
    }
};

TEST_F(ComebackTest, OpensWithGiftsQuestsAndPacks) {
    stayAway(8);
    waitFor(ModalIds::RETURN_REWARD);
    fit.savePictures("comeback-gifts");
    BigInt gems = owned(MoneyType::Gem);
    clickTwice("ui-sheet-return-reward-login/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 100);
    closeWindows();

    // The quests are completed on the first day and claimed only after midnight, so they must stay
    // open to claim once their day has passed.
    count(QuestType::SellFood, 100);
    count(QuestType::UpgradeStall, 30);
    skipMidnights();
    press("_returnRewardBtn");
    press("ui-modal-return-rewards/tabs/_toggles[1]");
    for (int quest = 0; quest < 3; ++quest) {
        // Claimed quests move in the list, so the next button needs a moment to take its place.
        // Three claims bring the 30 coins checked below.
        rest(0.4f);
        press("_quests/_claimButton");
    }
    EXPECT_EQ(owned(MoneyType::ReturnRewardQuestCoin), 30);
    press("_dayTabs/_toggles[1]");
    rest(2);
    savePicture("comeback-quests");
    press("_milestones/_claimButton");
    // 100 gems came from the login gift and 60 from the milestone. The free pack adds 20 more,
    // which makes the 180 below.
    EXPECT_EQ(owned(MoneyType::Gem), gems + 160);
    EXPECT_EQ(dotOn("ui-modal-return-rewards/tabs/_toggles[1]"), 0);

    press("ui-modal-return-rewards/tabs/_toggles[2]");
    rest(2);
    savePicture("comeback-packs");
    clickTwice("_freeButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 180);
    settle();
    pressBack();
    settle();
    // The store turns this purchase down, and a failed one must not use up the day's limit.
    buyInStore("_storePack/_buyBtn", false);
    EXPECT_FALSE(comeback().CheckIfThePackIsBoughtToday(IAPProductId::ReturnPack1));
    buyInStore("_storePack/_buyBtn");
    EXPECT_TRUE(find("_storePack/soldOut"));
    killOnceSaved();
    // Only what was saved is left after the kill. The bought pack, the free pack and the claimed
    // quests must all still count as done, or they could be had twice.
    EXPECT_TRUE(comeback().CheckIfThePackIsBoughtToday(IAPProductId::ReturnPack1));
    EXPECT_FALSE(comeback().ClaimFreePack());
    EXPECT_FALSE(comeback().CanClaimAnyReturnRewardQuest());
    skipMidnights();
    // The limit is for one day, so after midnight the same pack can be bought again.
    EXPECT_TRUE(comeback().BuyLimitedPack(IAPProductId::ReturnPack1));
}

TEST_F(ComebackTest, GreetsWhoeverLeftTheGameAsleepButOnlyOnce) {
    player().PlayerGeneralOperation->SetGeneralLastOnlineTime(Get<TimeManager>().Now());
    leaveFor(days(8));
    waitFor(ModalIds::RETURN_REWARD);
    closeWindows();
    EXPECT_TRUE(find("_returnRewardBtn"));
    // A short break within the same comeback keeps the button but must not greet the player a
    // second time.
    leaveFor(engine::TimeSpan::fromMinutes(5));
    rest(2);
    EXPECT_FALSE(find(ModalIds::RETURN_REWARD));

    press("_returnRewardBtn");
    // Eight days outlast the week that the comeback runs. The open window has to close, and this
    // absence does not begin another period so soon after the last.
    leaveFor(days(8));
    rest(2);
    EXPECT_FALSE(find(ModalIds::RETURN_REWARD)) << "it ended while the device slept";
    EXPECT_FALSE(find("_returnRewardBtn"));
}

TEST_F(ComebackTest, WaitsForWhoeverLeftTheGameAsleepBehindOtherWindows) {
    // Long enough for the game to note the player's last time before it loses focus.
    run(21);
    engine::scene().tellFocus(false);
    skip(days(8));
    // The game goes on running without focus and writes a new last time. The eight days must be
    // recognised all the same once focus returns.
    run(21);  // it notes that it is being played
    engine::scene().tellFocus(true);
    closeWindows();
    EXPECT_TRUE(find("_returnRewardBtn"));
}

TEST_F(ComebackTest, LastsAWeekAndThenRestsForTwo) {
    stayAway(6.9);
    EXPECT_FALSE(comeback().IsTriggeredLoginStreak());
    // A period starts only after seven days away: 6.9 is too short and 7.1 is enough.
    stayAway(7.1);
    closeWindows();
    setOwned(MoneyType::ReturnRewardQuestCoin, 30);
    comeback().ClaimQuestMilestone(1);
    // Three midnights pass in one jump, so only one new login day is added and the streak is 2.
    skipMidnights(3);
    EXPECT_EQ(comeback().CurrentLoginStreak(), 2);
    press("_returnRewardBtn");
    // With the three days before it, this makes about eight since the period began, more than its
    // week.
    skip(days(5));
    run(1);
    EXPECT_FALSE(find(ModalIds::RETURN_REWARD)) << "the week is over";
    EXPECT_FALSE(find("_returnRewardBtn"));
    // About 16 days after the start the two weeks of rest are not over yet. Another eight days
    // pass the 21 that a week and its rest take together, so a new period begins.
    stayAway(8);
    EXPECT_FALSE(comeback().IsTriggeredLoginStreak());
    stayAway(8);
    EXPECT_TRUE(comeback().IsTriggeredLoginStreak());
    EXPECT_EQ(comeback().CurrentLoginStreak(), 1);
    // The milestone claimed in the last period is open again, and the 30 coins kept from then are
    // enough for it.
    EXPECT_TRUE(comeback().CanClaimQuestMilestone(1)) << "coins outlive a period";
}

TEST_F(ComebackTest, KeepsItsQuestsWhenThereAreNewOnes) {
    stayAway(8);
    closeWindows();
    // The seventh login day opens the quests of every day up to 7. The restart then builds them,
    // so that there is something to change below.
    player().PlayerData->DailyRewards()->ReturnRewardCurrentLoginStreak = 7;
    player().Save();
    restart();
    // Fetched after the restart, and not to be used beyond the next one, which loads the player
    // anew.
    PlayerDailyRewardsData& saved = *player().PlayerData->DailyRewards();
    saved.ReturnRewardQuestDataByDays[5][53]->CurrentValue = 200;
    saved.ReturnRewardQuestDataByDays[6][63]->CurrentValue = 2;
    // The entry 7300 marks quest 73 as claimed.
    saved.ReturnRewardQuestClaimedRewardsByDaysWithSavedIds[7].add(7300);
    // Takes quests 54, 64 and 74 out of the save, as if it had been written before they existed.
    // Loading has to add them without touching the progress of the others.
    for (const int day : {5, 6, 7}) saved.ReturnRewardQuestDataByDays[day].remove(day * 10 + 4);
    player().Save();
    restart();
    // The tens of a quest's number are its day, so 53 is looked up under day 5.
    const auto state = [](int quest) { return comeback().GetQuestsOfDay(quest / 10).Find(quest)->QuestStateType; };
    EXPECT_EQ(state(53), QuestStateType::CanClaim);
    EXPECT_EQ(state(73), QuestStateType::Claimed);
    for (const int unfinished : {63, 54, 64, 74}) EXPECT_EQ(state(unfinished), QuestStateType::InProgress);
    // Together these actions finish quest 63, which goes on from its saved value of 2, and the
    // three quests that were added on loading.
    count(QuestType::WatchAds, 3);
    count(QuestType::PlayTime, 1800);
    player().PlayerResourceOperation->RemoveResource(MoneyType::Gem, 50, ResourceSpendSourceType::Shop);
    give({ResourceType::RandomCostume, uint16_t(RarityType::Common)}, 5);
    for (const int finished : {63, 54, 64, 74}) EXPECT_EQ(state(finished), QuestStateType::CanClaim);
}

TEST_F(ComebackTest, GoesOnAfterAClockThatRanAhead) {
    stayAway(8);
    closeWindows();
    skipMidnights(2);
    rest(11);  // until the game has noted that the player is here
    // Ten days ahead the week is over and the button goes. Setting the clock right has to bring
    // back the same period, with its login streak still at 2.
    restart(days(10));
    closeWindows();
    EXPECT_FALSE(find("_returnRewardBtn"));
    restart(days(-10));
    closeWindows();
    EXPECT_TRUE(find("_returnRewardBtn"));
    EXPECT_EQ(comeback().CurrentLoginStreak(), 2);

    // The same jump again, this time with the game asleep in memory instead of started anew, since
    // the two ways back run through different code.
    leaveFor(days(10));
    closeWindows();
    EXPECT_FALSE(find("_returnRewardBtn"));
    leaveFor(days(-10));
    closeWindows();
    EXPECT_TRUE(find("_returnRewardBtn"));
    press("_returnRewardBtn");
    press("ui-sheet-return-reward-login/_claimButton");
    // One press takes the gifts of both login days, so none may be left.
    EXPECT_FALSE(comeback().CanClaimAnyLoginStreakReward());
}

}  // namespace
}  // namespace Runtime
