/*
 * Plays the looting rush and its sibling events through their real windows: controls are pressed
 * by path, and the texts, dots and coins that follow are compared with what the event and shop
 * operations report. The fixture moves the clock into a running season, loot() earns points
 * through the quest manager, and skipping two days ends the season. After a skip the game mostly
 * gets a short run(), so that it can react to the new time before a test looks. What was earned
 * and claimed lives in the player's save, which is why many tests restart or kill the game halfway
 * and check the same numbers again.
 */
#include "RankTest.h"
#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "data/operations/DataUtils.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerEventRushShopOperation.h"
#include "engine/controls/Button.h"
#include "support/FailingCloud.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

/// An hour into a looting rush of the shipped calendar.
struct Rush : RankTest {
    // GATE holds the cards of the rushes, WINDOW belongs to the one whose card was pressed.
    // openRush() passes through both, so a test that needs the list itself stops at openGate().
    static constexpr const char *GATE = ModalIds::RUSH_EVENT_GATE, *WINDOW = ModalIds::RUSH_EVENT_ITEM_GATE;
    static constexpr const char* BUTTON = "_eventRushItemControl/_clickButton";
    static constexpr const char* LOOTING = "ui-sheet-rush-event-list/Looting";
    // Joined at run time, hence a member of each fixture and not a constant like the paths above.
    const std::string CLAIM_PLACE = std::string(ControlIds::RUSH_EVENT_RECEIVE_REWARDS) + "/_claimButton";

    Rush() {
        unlock(UnlockFeatureType::EventRush);
        unlock(UnlockFeatureType::Looting);
        // The time to the start comes in seconds, so adding 3600 lands one hour after it. Tests
        // count on that hour: skipping 48 more is past the end, skipping back 24 is before the
        // start.
        skip(engine::TimeSpan::fromSeconds(rush().GetRemainTimeToStart() + 3600));
        run(1.2f);
    }
    static PlayerEventRushOperation& rush() { return *player().GetRushOperation(RushEventType::Looting); }
    static PlayerEventRushShopOperation& shop() { return *player().PlayerEventRushShopOperation; }
    static engine::BigInt coins() { return owned(MoneyType::RushEventCoin); }
    // The same number feeds the quests and the ranking, and it adds up: 80, 250 and 5000 crates
    // give a score of 5330.
    static void loot(int crates) { Get<QuestManager>().UpdateQuests(QuestType::Looting, 0, crates, {.force = true}); }

    void openGate() {
        closeWindows();
        press(BUTTON);
        waitUntilLoaded(GATE);
    }
    void openRush() {
        openGate();
        press(LOOTING);
        waitUntilLoaded(WINDOW);
    }
    // Goes back until no more than two modals are open, which leaves the windows the claim was
    // made from. Five tries are the limit, so a modal that stays open ends the loop instead of
    // hanging the test.
    void dismissRewards() {
        run(1);
        for (int tries = 0; tries < 5 && Get<UIManager>().NumberOfModals() > 2; ++tries) {
            pressBack();
            run(0.6f);
        }
    }
    /// By today's slot of the calendar, which lists the rush, then a mini event, then the event map.
    void followCalendar(int slot) {
        askCalendar(slot);
        press("confirmButton");
    }
    // Stops at the question and leaves the answer to the caller, so that a test can move the clock
    // in between. Day and slot are counted from 1: #4 is today among the ten days, slot 1 the
    // rush, 2 the mini event, 3 the event map.
    void askCalendar(int slot) {
        openGate();
        pressTab(GATE, 2);
        press(std::string(ControlIds::RUSH_EVENT_CALENDAR_ITEM) + "#4/rush-calendar-slot#" + std::to_string(slot));
    }
    /// For the remote values: of any event, so many days from now.
    static std::string season(int id, double from, double to) {
        // Days may be negative or fractions: from -1 to 1 is a season that began yesterday and
        // ends tomorrow. The dates are fixed when the text is made, so text that is used again
        // after a skip still means the same days.
        const auto at = [](double days) {
            return engine::toText(engine::DateTime::utcNow() + engine::TimeSpan::fromDays(days));
        };
        return R"({"id": )" + std::to_string(id) + R"(, "visual_id": 1, "data_id": 1, "start_time": ")" + at(from) +
               R"(", "end_time": ")" + at(to) + "\"}";
    }
    void skipToHunt() {
        skip(engine::TimeSpan::fromSeconds(player().PlayerZombieHuntEventOperation->GetRemainTimeToStart() + 3600));
        run(2.5f);
    }
    // Tabs are counted from 1 here but indexed from 0 in the window: number 3 presses _toggles[2].
    void pressTab(const std::string& window, int number) {
        press(window + "/_toggles[" + std::to_string(number - 1) + "]");
        run(0.3f);
    }
};

TEST_F(Rush, NothingUnfilledShinesThroughTheLoadingPage) {
    const auto isContentDrawn = [] {
        // Climbs from the first tab to the root, and one hidden rectangle on the way is enough for
        // a no. If the tab doesn't exist the loop never starts and the answer is yes, so the first
        // check below also needs the tab to be there already.
        for (const engine::Object* part = find(std::string(GATE) + "/_toggles[0]").raw(); part; part = part->parent())
            if (const engine::Rect* rect = engine::Rect::of(*part); rect && rect->hidden()) return false;
        return true;
    };
    closeWindows();
    tap(BUTTON);
    // Stops as soon as the loading page exists. A fixed run could last until the content has
    // arrived and miss the state in question.
    runUntil([] { return bool(find(std::string(GATE) + "/_loading")); });
    EXPECT_FALSE(isContentDrawn());
    waitUntilLoaded(GATE);
    EXPECT_TRUE(isContentDrawn());
}

TEST_F(Rush, OneForPetsWaitsUntilTheyAreOpen) {
    // One second past its start, so the clock is no reason for the card to be missing and the
    // locked pets are what keeps it out.
    skip(engine::TimeSpan::fromSeconds(player().GetRushOperation(RushEventType::FeedPet)->GetRemainTimeToStart() + 1));
    run(1.2f);
    openGate();
    EXPECT_FALSE(find("ui-sheet-rush-event-list/FeedPet"));
    unlock(UnlockFeatureType::BattlePet);
    openGate();
    press("ui-sheet-rush-event-list/FeedPet");
    waitUntilLoaded(WINDOW);
}

TEST_F(Rush, QuestsPayOnceAndTheDotsFollow) {
    openGate();
    EXPECT_EQ(text("ui-sheet-rush-event-list/Looting/_rankText"), "#11");
    EXPECT_TRUE(text("ui-sheet-rush-event-list/Tactical/_remainTimeText").starts_with("Next in"));
    EXPECT_EQ(find(LOOTING)->siblingIndex(), 0);
    press("ui-sheet-rush-event-list/WinArena");
    EXPECT_FALSE(find(WINDOW));
    loot(80);
    run(0.3f);
    // Two dots on the button and two on the card. The sum would hide a split such as 3 and 1, but
    // the button's 2 after 80 crates is checked by itself in a later test.
    EXPECT_EQ(dotOn(BUTTON) + dotOn(LOOTING), 4);
    fit.savePictures("rush-gate");

    press(LOOTING);
    waitUntilLoaded(WINDOW);
    loot(250);
    run(0.3f);
    savePicture("rush-quests");
    // With 80 and 250 the score is 330, which completes two of the four quests. The 5000 that
    // follow complete the others.
    EXPECT_EQ(text("_currentCompletedQuestText"), "2/4");
    loot(5000);
    const auto before = coins();
    for (int quest = 0; quest < 4; ++quest) {
        // The path names no quest, so each round takes a claim button that is still there. The
        // rewards have to be dismissed before the next round, or their windows would lie above the
        // list.
        press("_quests/_claimButton");
        dismissRewards();
    }
    EXPECT_GT(coins(), before);
    press("completion/_claimButton");
    // Noted after the last claim and compared after a kill: a reward that was shown but not saved,
    // or paid again on loading, would change the number.
    const auto earned = coins();
    killAndRestart();
    EXPECT_EQ(coins(), earned);
    EXPECT_EQ(rush().GetCurrentRankResourceValue(), 5330);
    openRush();
    EXPECT_FALSE(find(std::string(WINDOW) + "/_claimButton"));
    EXPECT_EQ(dotOn(BUTTON) + dotOn(LOOTING), 0);
}

TEST_F(Rush, EveryStarAndTokenIsAPointAlsoWhenAllQuestsAreDone) {
    // The 5000 are booked first, so the act happens when the quests have long had their count.
    // What it adds must still reach the ranking: one star makes 5001, seven tokens make 5007.
    const auto scoreAfter = [this](RushEventType type, QuestType quest, const std::function<void()>& act) {
        PlayerEventRushOperation& rush = *player().GetRushOperation(type);
        skip(engine::TimeSpan::fromSeconds(rush.GetRemainTimeToStart() + 3600));
        run(1.2f);
        Get<QuestManager>().UpdateQuests(quest, 0, 5000);
        act();
        return rush.GetCurrentRankResourceValue();
    };
    EXPECT_EQ(scoreAfter(RushEventType::Star, QuestType::GetStar, [this] { raiseStall(2, 10); }), 5001);
    unlock(UnlockFeatureType::EventOffer);
    EXPECT_EQ(scoreAfter(RushEventType::EventCurrency, QuestType::GetEventCurrency,
                         [] { give(MoneyType::EventCurrency, 7); }),
              5007);
}

TEST_F(Rush, ItsDotComesBackOnceTheClockIsRightAgain) {
    loot(80);
    // Three days ahead the rush is over and its dot gone. The way back may take the game a while
    // to accept, hence the wait for IsCanShow() before the dot is read.
    skipHours(72);
    run(1.2f);
    EXPECT_EQ(dotOn(BUTTON), 0);
    skipHours(-72);
    runUntil([] { return rush().IsCanShow(); }, 40);
    run(1.2f);
    EXPECT_EQ(dotOn(BUTTON), 2);
}

TEST_F(Rush, OneThatRunsAgainAfterTwoWrongClocksIsNotPaidYet) {
    openGate();
    closeWindows();
    // The steps add up to 72, -24 and 0 hours from where the fixture stands: after the end, before
    // the start, and back in the first hour. So the rush may show in the last round alone.
    for (const int hours : {72, -96, 24}) {
        skipHours(hours);
        run(3);
        EXPECT_EQ(rush().IsCanShow(), hours == 24);
    }
    // True means that no earlier season waits for payment. The jump past the end must not leave
    // the running season marked as one that is over and owed.
    EXPECT_TRUE(rush().PreviousSeasonClaimedRewards());
}

TEST_F(Rush, OneWithinAMiniEventPaysMoreAlsoIfBothBeganWhileTheDeviceSlept) {
    // The other two mini events get no seasons, which leaves the boat breaker as the one that can
    // lie around the rush. Five days on, its season from day 3 to 12 and the rush from day 4 to 6
    // both run, and both began while the device was away.
    restartWithRemote(R"({"easter_egg_event": {"seasons": []}, "slot_machine_event": {"seasons": []}, )"
                      R"("boat_breaker_event": {"seasons": [)" +
                      season(901, -1, 1) + ", " + season(902, 3, 12) + R"(]}, "event_rush_looting": {"seasons": [)" +
                      season(901, -1, 1) + ", " + season(902, 4, 6) + "]}}");
    closeWindows();
    leaveFor(engine::TimeSpan::fromDays(5));
    run(7);
    EXPECT_TRUE(rush().IsCanShow());
    // Read from the first completion reward, which has to be the raised amount although the game
    // never saw either season begin.
    EXPECT_EQ(rush().GetCompletedRewards().at(0).resourceNumber, 200);
}

TEST_F(Rush, PaysOnceAlsoForWhatCountedAsDoneWhenAMiniEventIsAnnouncedLate) {
    // The rush's dates are captured once, so both versions of the calendar carry the same season
    // and differ in the mini event alone.
    const auto remote = [rush = season(901, 40, 44)](const std::string& miniEvent) {
        return R"({"easter_egg_event": {"seasons": []}, "slot_machine_event": {"seasons": []}, )"
               R"("boat_breaker_event": {"seasons": [)" +
               miniEvent + R"(]}, "event_rush_star": {"seasons": [)" + rush + "]}}";
    };
    // Written before the clock moves 41 days. Made after the skip, the season would begin 39 days
    // later still and not surround the rush.
    const std::string around = season(902, 39, 50);
    restartWithRemote(remote(""));
    LatePlayer::Make();
    restart();
    LatePlayer::FinishStage();
    skip(engine::TimeSpan::fromDays(41));
    run(2);
    // Looked up at each call, as the game restarts between the uses and a kept pointer might not
    // outlast that.
    const auto stars = [] { return player().GetRushOperation(RushEventType::Star); };
    // The configs are copied first, so a claim that changes the list can't disturb the loop.
    for (const QuestConfigItem& quest : std::vector(stars()->GetQuestConfigs()))
        EXPECT_TRUE(stars()->ClaimQuest(stars()->CurrentSeasonId(), quest));
    restartWithRemote(remote(around));
    run(2);
    EXPECT_TRUE(player().PlayerBoatBreakerEventOperation->IsCanShow());
    // The mini event now runs and raises the rush's rewards, yet quests claimed before it was
    // known must not become claimable a second time.
    EXPECT_FALSE(stars()->IsCanClaimAnyQuest());
}

TEST_F(Rush, RanksAmongOthersAndPaysThePlaceOnceAfterTheSeason) {
    const RankBoard board = rush().Board();
    // Put up before the player opens the rush, so that this is the table to join. The lookup of
    // the player's own entry further down relies on it.
    host(board, "t", R"({"count_joined": 3, "platform": 0})");
    sendAs("Ada", board, "t", "3K", 3);
    sendAs("Bartholomew the Unready", board, "t", "1.3K", 5);
    sendAs("Cy", board, "t", "20", 8);
    loot(1250);
    openRush();
    // 1250 points stand behind 3000 and 1300, hence the third place. The 250 crates added later
    // make 1500, pass Bartholomew and turn it into place 2, which is the place in the title at the
    // end.
    EXPECT_EQ(text("third/_currentRankText"), "1.25K");
    pressTab(WINDOW, 3);
    fit.savePictures("rush-ranking");
    press("_currentItemControl/_rewardButton");
    run(0.3f);
    EXPECT_TRUE(find(ControlIds::RUSH_EVENT_REWARD_ITEM));
    savePicture("rush-rewards");

    loot(250);
    // Six minutes give the new score time to be sent. The table must show it before the season
    // ends, as the final place depends on it.
    skipHours(0.1);
    run(0.5f);
    EXPECT_EQ(hosted(board, "t")["member"][myId()]["3"].text(), "1.5K");

    // Kept from before the end, since afterwards the operation may already speak of another
    // season.
    const int64_t season = rush().CurrentSeasonId();
    skipHours(48);
    run(1.5f);
    EXPECT_FALSE(find(WINDOW));
    EXPECT_FALSE(rush().ClaimCompletedRewards(season) || rush().CanClaimCompleteRewards());
    savePicture("rush-over");
    press("_closePanelButton");
    EXPECT_EQ(dotOn(BUTTON), 2);
    restart();
    openGate();
    EXPECT_EQ(text(std::string(ControlIds::RUSH_EVENT_RECEIVE_REWARDS) + "/_titleText"), "Looting Rush - Place 2");
    savePicture("rush-place");
    const auto before = coins();
    // The kill follows the tap directly, so the coins have to come back from the save, and the
    // claim button must not.
    tap(CLAIM_PLACE);
    killAndRestart();
    EXPECT_GT(coins(), before);
    openGate();
    EXPECT_FALSE(find(CLAIM_PLACE));
}

TEST_F(Rush, WhoNeverTakesHisPrizeHasItWhenTheNextRushEnds) {
    // Opening and closing the gate comes before the looting and gets the player into a table. The
    // restart two days later ends the season with the game closed.
    const auto playSeason = [this](int crates) {
        skip(engine::TimeSpan::fromSeconds(rush().GetRemainTimeToStart() + 60));
        run(1.2f);
        openGate();
        closeWindows();
        loot(crates);
        restart(engine::TimeSpan::fromDays(2));
        openGate();
    };
    playSeason(900);
    EXPECT_EQ(rush().RankOrder(), 4);
    // Place 4 is earned but its prize not taken, so there must be no coins yet. This makes the 160
    // after the second season the payment of the first one, since the prize of place 2 is still
    // unclaimed then.
    ASSERT_EQ(coins(), 0);
    playSeason(2000);
    EXPECT_EQ(rush().RankOrder(), 2);
    EXPECT_EQ(coins(), 160);
}

TEST_F(Rush, EachPaysAlsoWhenTheCalendarChanges) {
    skipHours(24 * 100);
    // Both calendars count from the same first day, so the starts move from days 0, 12, 24 to days
    // 0, 14, 28. What the save remembers of the old seasons must not make a new one look paid.
    for (const int everyDays : {12, 14}) {
        restartWithRemote(R"({"event_rush_looting": {"seasons": {"first": "2026-01-07T00:00:00Z", "every_days": )" +
                          std::to_string(everyDays) + R"(, "days": 2}}})");
        for (int season = 0; season < 4; ++season) {
            skip(engine::TimeSpan::fromSeconds(rush().GetRemainTimeToStart() + 3600));
            run(1.2f);
            openGate();
            closeWindows();
            skipHours(48);
            // The ranks of the season that ended are loaded to the end before the claim, which
            // needs the player's final place.
            finish(rush().LoadRanks());
            EXPECT_TRUE(rush().ClaimRankRewards()) << "each " << everyDays << " days, number " << season;
        }
    }
}

TEST_F(Rush, WhatRunsGoesOnWhenIdsAreNotCountedAnyMore) {
    const auto offer = [] { return player().PlayerSpecialOfferEventOperation; };
    // Gives the table's full name after a restart with this calendar, so that two calendars can be
    // compared by one text. The rush and the special offer share the same seasons.
    const auto tableWith = [this](const std::string& ids) {
        const std::string seasons = R"({"seasons": {"first": "2026-01-01T00:00:00Z", )" + ids + R"("every_days": 14}})";
        restartWithRemote(R"({"event_rush_looting": )" + seasons + R"(, "special_offer_event": )" + seasons + "}");
        openGate();
        closeWindows();
        return rush().Board().document + "/" + rush().CurrentDocumentId();
    };
    const std::string table = tableWith(R"("first_id": 1, )");
    // A small id shows that first_id was really counted from. Without it the second calendar names
    // its seasons in another way, yet must lead to the same table.
    EXPECT_LT(rush().CurrentSeasonId(), 100);
    offer()->BuyIAPProduct(offer()->ProductId());
    EXPECT_EQ(tableWith(""), table);
    // The purchase was made under the counted id and must be recognised under the other one.
    EXPECT_FALSE(offer()->IsCanShow()) << "it sells once";
}

TEST_F(Rush, TheLastSeasonOfACalendarIsPaidOnlyOnce) {
    openGate();
    restartWithRemote("{}");
    skipHours(48);
    openGate();
    // Asserted, because the check after the restart says something only if this claim went through
    // and was saved.
    ASSERT_TRUE(rush().ClaimRankRewards());
    restart();
    EXPECT_TRUE(rush().PreviousSeasonClaimedRewards());
}

TEST_F(Rush, TheGateSaysWhatFailedAndTriesAgain) {
    FailingCloud cloud;
    cloud.fail(FailingCloud::Request::Find);
    // Announced before the press that causes it, so the logged failure counts as expected.
    expectTrouble("Query failed");
    press(BUTTON);
    waitFor(ModalIds::CONFIRM_ACTION);
    press("closeButton");
    savePicture("rush-failed");
    cloud.mend();
    // Retries in the gate that failed, without reopening it. A document id afterwards shows that a
    // table was found or made.
    tap("_retryLoadingButton");
    waitUntilLoaded(GATE);
    EXPECT_FALSE(rush().CurrentDocumentId().empty());
}

TEST_F(Rush, PacksAreLimitedInASeason) {
    openRush();
    pressTab(WINDOW, 4);
    const std::string pack = ControlIds::RUSH_EVENT_PACK;
    for (int bought = 0; bought < 2; ++bought) {
        buyInStore(pack + "/_buyBtn");
        dismissRewards();
    }
    savePicture("rush-packs");
    // Two is the limit of a season. The count has to outlast the restart and go back to 0 once the
    // season is over.
    EXPECT_FALSE(find(pack + "/_buyBtn")->get<engine::Button>()->interactable);
    restart();
    EXPECT_EQ(rush().GetCurrentBoughtTime(IAPProductId::RushEventLootingPack1), 2);
    skipHours(48);
    EXPECT_EQ(rush().GetCurrentBoughtTime(IAPProductId::RushEventLootingPack1), 0);
}

TEST_F(Rush, APackThatComesAfterTheEndLeavesTheNextLimitWhole) {
    openRush();
    pressTab(WINDOW, 4);
    // Tapped without answering the store, unlike buyInStore(), so the purchase hangs while the
    // season ends. When the answer comes, it must not count against the next season.
    tap(std::string(ControlIds::RUSH_EVENT_PACK) + "/_buyBtn");
    run(0.5f);
    skipHours(48);
    run(1.2f);
    ASSERT_TRUE(rush().IsWaitingNextEvent());
    answerStore();
    run(1);
    EXPECT_EQ(rush().GetCurrentBoughtTime(IAPProductId::RushEventLootingPack1), 0);
}

TEST_F(Rush, TheGateAsksToSignInWhenNobodyCanBe) {
    struct Nobody final : engine::SignIn {
        std::optional<User> currentUser() const override { return {}; }
    } nobody;
    // Stands in for the sign-in service until the test ends. It is declared after nobody and so
    // destroyed before it, which keeps it from referring to an object that is gone.
    const engine::Provided<engine::SignIn> refusing(nobody);
    expectTrouble("nobody could be signed in");
    press(BUTTON);
    waitFor(ModalIds::CONFIRM_ACTION_CUSTOM);
    press("confirmButton");
    waitFor(ModalIds::SETTINGS);
    EXPECT_TRUE(rush().CurrentDocumentId().empty());
}

TEST_F(Rush, TheShopSellsUpToItsLimitAndIsRestocked) {
    const auto skin = shop().CurrentRewards().at(0);
    // Enough for one purchase, with 100 to spare. Exactly 100 after the kill means it was paid
    // once and saved.
    setOwned(MoneyType::RushEventCoin, skin.cost + 100);
    openGate();
    pressTab(GATE, 3);
    fit.savePictures("rush-shop");
    const std::string cell = ControlIds::RUSH_EVENT_SHOP_ITEM;
    tap(cell + "/_buyButton");
    killAndRestart();
    EXPECT_EQ(coins(), 100);
    openGate();
    pressTab(GATE, 3);
    press(cell + "/_buyButton");
    EXPECT_EQ(lastToast, "Sold out until the shop is restocked.");

    skip(engine::TimeSpan::fromSeconds(shop().GetRemainTimeToResetShop()));
    run(0.5f);
    EXPECT_EQ(text(cell + "/_currentRemainText"), "1/1");
    std::set<int> skins;
    // The shop is reset after each reading, so the first one sees the present stock. A set drops
    // duplicates: 18 entries prove that no skin came twice in 18 resets.
    for (int reset = 0; reset < 18; ++reset, shop().ResetShop())
        skins.insert(shop().CurrentRewards().at(0).reward.ResourceId().Id());
    EXPECT_EQ(skins.size(), 18u);
}

TEST_F(Rush, TheCalendarLeadsToWhatRuns) {
    openGate();
    pressTab(GATE, 2);
    const auto days = find("days/content")->children();
    ASSERT_EQ(days.size(), 10u);
    fit.savePictures("rush-calendar");
    const std::string clock = text("_currentTimeText");
    // A little more than a second, so that a clock showing seconds has to change.
    run(1.1f);
    EXPECT_NE(text("_currentTimeText"), clock);
    const std::string today = std::string(ControlIds::RUSH_EVENT_CALENDAR_ITEM) + "#4";
    EXPECT_TRUE(find(today + "/_todayLook"));
    press(today + "/rush-calendar-slot");
    savePicture("rush-dates");
    press("confirmButton");
    waitUntilLoaded(WINDOW);
}

TEST_F(Rush, TheCalendarLeadsToTheOtherEvents) {
    unlock(UnlockFeatureType::MiniGameEvent);
    followCalendar(2);
    waitUntilLoaded(
        ModalIds::GetSlotMachineEvent(player().GetMiniGameEventOperation(EventId::SlotMachine)->VisualId()));
    EXPECT_FALSE(find(GATE));
    followCalendar(3);
    waitFor(ModalIds::EVENT_OFFER_GATE);
}

TEST_F(Rush, TheCalendarLeadsToNoEventThatEndedBeforeTheAnswer) {
    unlock(UnlockFeatureType::MiniGameEvent);
    for (const int slot : {1, 2}) {
        askCalendar(slot);
        // Slot 1 waits for the end of the rush, slot 2 for that of the slot machine, each one
        // second past. The question is still open then, and the answer must lead to a message
        // instead of a window.
        skip(engine::TimeSpan::fromSeconds(
            (slot == 1 ? rush().GetRemainTime() : player().PlayerSlotMachineEventOperation->GetRemainTime()) + 1));
        press("confirmButton");
        // Taking the toast out empties it, so the second round can't pass on the text of the
        // first.
        EXPECT_EQ(std::exchange(lastToast, ""), "The next event is coming soon!") << "slot " << slot;
    }
}

TEST_F(Rush, CardAndCalendarLeadToTheHuntOnlyOnceItIsOpen) {
    const std::string card = "ui-sheet-rush-event-list/ZombieHunt";
    DataUtils::TriggerGoTo(MoneyType::ZombieSerum, GoToType::FinishZombieHuntTasks);
    run(1);
    EXPECT_NE(lastToast.find("Zombie Hunt"), std::string::npos) << lastToast;
    skipToHunt();
    // The hunt runs by now but mini events are still locked, so the way through the calendar must
    // end in a message as well.
    followCalendar(2);
    run(1);
    EXPECT_NE(lastToast.find("Zombie Hunt"), std::string::npos) << lastToast;
    EXPECT_FALSE(find(ModalIds::ZOMBIE_HUNT_EVENT));

    closeWindows();
    unlock(UnlockFeatureType::MiniGameEvent);
    openGate();
    EXPECT_TRUE(text(card + "/_remainTimeText").starts_with("Ends in"));
    EXPECT_EQ(text(card + "/_rankText"), "-") << "its ranking isn't joined";
    press(card);
    waitFor(ModalIds::ZOMBIE_HUNT_EVENT);
    EXPECT_FALSE(find(GATE));
}

}  // namespace
}  // namespace Runtime
