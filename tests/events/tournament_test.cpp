/*
 * Follows a tournament from the home button into its window and over the end of the season: cups
 * rank the player among bots and others, and the place pays once. The fixture unlocks the event,
 * join() makes the first visit with its rules, and endSeason() moves the clock just past the end.
 * Scores of others are sent straight to the player's table, so a test needs a table before it can
 * send them. Payments are compared in gems, often after a kill, to see that the claim was saved
 * along with them.
 */
#include "RankTest.h"
#include "core/ids/WindowIds.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "engine/services/Http.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/SeenOffers.h"

namespace Runtime {
namespace {

struct Tournament : RankTest {
    static constexpr const char *WINDOW = ModalIds::INTERVAL_TOURNAMENT_EVENT,
                                *RULES = ModalIds::INTERVAL_TOURNAMENT_EVENT_INFO;
    const std::string BUTTON = "_tournamentItemControl/_clickButton";

    Tournament() {
        finishSevenDays();
        unlock(UnlockFeatureType::IntervalTournament);
        run(1.2f);
    }
    static PlayerIntervalTournamentEventOperation& tournament() {
        return *player().PlayerIntervalTournamentEventOperation;
    }
    void openWindow() {
        closeWindows();
        press(BUTTON);
        waitUntilLoaded(WINDOW);
    }
    // For the first visit, as it waits for the rules to appear. Once they have been read,
    // openWindow() is the way in.
    void join() {
        openWindow();
        waitFor(RULES);
        press(std::string(RULES) + "/_closeButton");
    }
    void endSeason() {
        // The five seconds make sure that the end has passed when the game next looks at the
        // clock.
        skip(engine::TimeSpan::fromSeconds(tournament().GetRemainTime() + 5));
        run(1);
    }
};

TEST_F(Tournament, CupsRankThePlayerAmongBotsAndOthersLive) {
    // Unlocking a stall is what earns the first 10 cups, so this goes through the stall's own
    // control instead of setting the amount.
    ASSERT_TRUE(Get<GameplayManager>().CurrentStalls().at(0)->UI()->OnUnlock());
    EXPECT_EQ(tournament().Points(), 10);
    runUntil([&] { return text(BUTTON + "/_bonusText") == "+10"; });
    openWindow();
    waitFor(RULES);
    savePicture("tournament-rules");
    press(std::string(RULES) + "/_closeButton");
    EXPECT_EQ(tournament().CheckAndUpdateRankStates().size(), 11u);
    EXPECT_GT(tournament().RankOrder(), 1);
    EXPECT_FALSE(find(BUTTON + "/_downMarker")) << "who joins a table hasn't fallen";
    const std::string place = text(BUTTON + "/_rankText");
    // 4000 points against the player's 10 must push the place down while the game runs, without a
    // window being opened.
    sendAs("Bea", tournament().Board(), tournament().CurrentDocumentId(), "4K");
    runUntil([&] { return text(BUTTON + "/_rankText") != place; }, 8);

    // More than Bea's 4000, so the player leads after the restart. Ada's 9000 then cost exactly
    // one place, which is the 1 beside the marker.
    setOwned(MoneyType::IntervalTournamentCoin, 5000);
    restart();
    closeWindows();
    EXPECT_EQ(text(BUTTON + "/_rankText"), "#1");
    run(1);
    sendAs("Ada", tournament().Board(), tournament().CurrentDocumentId(), "9K");
    runUntil([&] { return text(BUTTON + "/_rankText") == "#2"; }, 8);
    EXPECT_EQ(text(BUTTON + "/_downRankText"), "1");
    run(0.5f);
    savePicture("tournament-button");

    openWindow();
    EXPECT_FALSE(find(RULES));
    EXPECT_EQ(text("_topItemControls[0]/_nameText"), "Ada");
    press("_currentPlayerItemControl/_rewardButton");
    fit.savePictures("tournament");
}

TEST_F(Tournament, AnOpenWindowPaysTheSeasonOnceAndGoesOnToTheNext) {
    setOwned(MoneyType::IntervalTournamentCoin, 90000);
    join();
    const RankBoard board = tournament().Board();
    // Ada's million beats the player's 90000, which fixes place 2 and with it the 200 gems
    // expected below.
    sendAs("Ada", board, tournament().CurrentDocumentId(), "1M");
    endSeason();
    waitFor("_claimRewardButton");
    waitUntilLoaded(WINDOW);
    EXPECT_EQ(tournament().PreviousRankOrder(), 2);
    EXPECT_EQ(tournament().Points(), 0);
    savePicture("tournament-reward");

    restart();
    waitFor(ModalIds::OFFLINE_REWARDS);
    // The restart brings the offline rewards first, and the tournament's window follows once they
    // are closed.
    BaseModal<>::Close(false);
    waitUntilLoaded(WINDOW);  // it comes by itself
    const auto gems = owned(MoneyType::Gem);
    tap("_claimRewardButton");
    // A claim right after the tap is refused, and the kill shows that the one that went through
    // was saved.
    EXPECT_FALSE(tournament().ClaimPreviousRewards());
    killAndRestart();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 200);
    openWindow();
    EXPECT_NE(tournament().Board().document, board.document);
    // Ada was sent to the old table, so meeting her here would mean that the new season still
    // reads it.
    for (const RankRow& row : tournament().CheckAndUpdateRankStates()) EXPECT_NE(row->Name, "Ada");
}

TEST_F(Tournament, ASeasonThatAWrongClockEndedPaysOnceWhateverWasPaidSince) {
    const auto earnAndEnd = [this] {
        setOwned(MoneyType::IntervalTournamentCoin, 90000);
        // The visit gets the player into the season's table with the cups already owned. Without
        // it there might be no place to pay.
        openWindow();
        pressBack();
        endSeason();
    };
    join();
    const int first = tournament().CurrentSeasonId();
    const engine::DateTime began = engine::DateTime::utcNow();
    for (int season = 0; season < 2; ++season) {
        earnAndEnd();
        openWindow();
        press("_claimRewardButton");
    }
    // A negative span: it takes the clock back to the first season after two have been paid.
    skip(began - engine::DateTime::utcNow());
    run(1);
    closeWindows();
    ASSERT_EQ(tournament().CurrentSeasonId(), first);
    // The first season ends for the second time. It must still count as claimed, although a later
    // season was paid after it.
    earnAndEnd();
    EXPECT_TRUE(tournament().ClaimedPreviousRewards());
}

TEST_F(Tournament, WhoNeverOpensItsWindowIsPaidThePlaceOnItsButton) {
    signIn();
    // Without cups no place may appear on the button, however long the game runs. The cups given
    // next must bring one without the window being opened.
    run(21);
    EXPECT_FALSE(find(BUTTON + "/_rankText"));
    give(MoneyType::IntervalTournamentCoin, 90000);
    runUntil([&] { return text(BUTTON + "/_rankText") == "#1"; }, 25);
    killAndRestart();
    endSeason();
    openWindow();
    EXPECT_EQ(tournament().PreviousRankOrder(), 1);
    press("_claimRewardButton");
    run(3);
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    EXPECT_FALSE(find(RULES)) << "they would cover the prize";
    // The first visit happens to be the one that pays, so prize and rules both want to show. The
    // rules wait until the prize is closed.
    pressBack();
    waitFor(RULES);
}

TEST_F(Tournament, PaysWhatItsWindowShowedToWhoReachesAnotherWorld) {
    join();
    setOwned(MoneyType::IntervalTournamentCoin, 90000);
    // Read before the player reaches the other world, where the same place is worth more. The
    // payment has to keep to this number, and the next season to offer a higher one.
    const int64_t promised = tournament().RewardsOf(1)[0].resourceNumber;
    goToStage(3, 1);
    endSeason();
    openWindow();
    const engine::BigInt gems = owned(MoneyType::Gem);
    press("_claimRewardButton");
    EXPECT_EQ(owned(MoneyType::Gem) - gems, promised);
    waitUntilLoaded(WINDOW);
    EXPECT_GT(tournament().RewardsOf(1)[0].resourceNumber, promised);
}

TEST_F(Tournament, APlaceWithoutAPrizeIsOnlyConfirmed) {
    setOwned(MoneyType::IntervalTournamentCoin, 1);
    join();
    // Four scores of 7 against the player's single cup leave him fifth at best.
    for (const char* name : {"a", "b", "c", "d"})
        sendAs(name, tournament().Board(), tournament().CurrentDocumentId(), "7");
    closeWindows();
    endSeason();
    // The button asks to be pressed even though nothing is paid, and it stops once the place is
    // confirmed.
    EXPECT_TRUE(find(BUTTON + "/_claimLook"));
    openWindow();
    press("_noRewards/_confirmButton");
    waitUntilLoaded(WINDOW);
    EXPECT_TRUE(find("_rankingPanel"));
    EXPECT_FALSE(find(BUTTON + "/_claimLook"));
}

TEST_F(Tournament, TheLastRankingIsTheOneThatPays) {
    host(tournament().Board(), "t", R"({"count_joined": 1, "platform": 0})");  // among its bots some stop early
    join();
    setOwned(MoneyType::IntervalTournamentCoin, 10);
    skip(engine::TimeSpan::fromSeconds(tournament().GetRemainTime() - 60));
    // Bots alone, by id. The player's own row and those of others are left out, as the comparison
    // is about scores that the game makes up.
    const auto scores = [](const RankRows& rows) {
        std::map<std::string, std::string> scores;
        for (const RankRow& row : rows)
            if (row->IsBot) scores[row->Id] = row->CurrentValue.toString();
        return scores;
    };
    const auto shown = scores(tournament().CheckAndUpdateRankStates());
    endSeason();
    // The bots kept for the payment must have the scores shown a minute before the end, or the
    // place could change after the player last saw it.
    EXPECT_EQ(scores(player().PlayerData->Segment()->IntervalTournamentPreviousBots), shown);
}

TEST_F(Tournament, TwoPlayersOfOneMachineMeetInOneTable) {
    setOwned(MoneyType::IntervalTournamentCoin, 7000);
    join();
    const std::string first = myId(), table = tournament().CurrentDocumentId();
    // The game ends before its folder is removed, or it could write the first player back. The
    // cloud's table outlasts this, and the new player finds the first one's 7000 in it.
    end();
    std::filesystem::remove_all(dataFolder());
    restart();
    unlock(UnlockFeatureType::IntervalTournament);
    run(1.2f);
    join();
    EXPECT_NE(myId(), first);
    EXPECT_EQ(tournament().CurrentDocumentId(), table);
    EXPECT_EQ(text("_topItemControls[0]/_pointText"), "7K");
}

TEST_F(Tournament, WithoutNetworkItSaysSoAndTriesAgain) {
    // Captured by reference below, so setting it later changes the answers of the handler that is
    // already in place.
    bool isOnline = false;
    prepare(R"({"api.server_time": "local:far-away"})");
    engine::the<engine::Http>().answer("local:far-away",
                                       [&](engine::HttpRequest) -> engine::Task<engine::HttpResponse> {
                                           // Fails with 503 while offline. Afterwards it passes
                                           // the request on to the local server time, so the retry
                                           // gets a real answer.
                                           if (!isOnline) co_return engine::HttpResponse{503, ""};
                                           const engine::HttpRequest request{.url = "local:server-time"};
                                           co_return co_await engine::the<engine::Http>().send(request);
                                       });
    // Loaded by hand, because the address has to be replaced before the game first asks for the
    // time.
    engine.load("game");
    reachHome();
    closeWindows();
    press(BUTTON);
    waitFor(ModalIds::CONFIRM_ACTION);
    press("closeButton");
    EXPECT_TRUE(tournament().CurrentDocumentId().empty());
    isOnline = true;
    tap("_retryLoadingButton");
    waitFor(RULES);
    EXPECT_FALSE(tournament().CurrentDocumentId().empty());
}

TEST_F(Tournament, OpensWhileAnotherWindowStillSignsThePlayerIn) {
    // The task is kept but not awaited: the wait below ends as soon as there is a user, which may
    // be before the signing in is through. The window has to cope with that and still join a
    // table.
    const auto signIn = engine::the<engine::SignIn>().signInAnonymously();
    runUntil([] { return Get<AuthenticationManager>().CurrentUser().has_value(); });
    openWindow();
    waitFor(RULES);
    EXPECT_FALSE(tournament().CurrentDocumentId().empty());
}

}  // namespace
}  // namespace Runtime
