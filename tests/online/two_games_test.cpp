// Games that have nothing in common but a hosted database.
#include <signal.h>

#include <fstream>
#include <future>

#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/GiftCode.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "engine/cloud/PostgresDocuments.h"
#include "pvp/ArenaWindows.h"
#include "support/TestHost.h"

namespace Runtime {
namespace {

/// There before the game starts. A second process of a test is the guest of the first one's.
struct HostOfTheGames {
    // A guest makes no host of its own, so its optional stays empty. It inherits the variable that
    // names the database from the process that started it.
    HostOfTheGames() {
        if (guestOf) return;
        host.emplace();
        setHostsTime("2026-06-03T14:00:00Z");
        setenv("GRAVELOT_HOSTED_DATABASE", host->player.c_str(), true);
    }
    ~HostOfTheGames() { unsetenv("GRAVELOT_HOSTED_DATABASE"); }

    // Replaces the SQL function with a constant, so the host's clock stands still until the next
    // call. It works through the host, so only the first process of a test may call it.
    void setHostsTime(const std::string& time) const {
        host->run("create or replace function inside.server_time() returns timestamptz return '" + time +
                  "'::timestamptz");
    }

    const char* guestOf = std::getenv("GRAVELOT_TEST_GUEST_OF");
    std::optional<TestHost> host;
};

// The order of the bases matters: the host and the variable are there before ArenaWindows is
// constructed, and go only after it is destroyed.
struct HostedGames : HostOfTheGames, ArenaWindows {
    using HostOfTheGames::host;
    HostedGames() { microsecondsPerFrame = 3000; }

    static PlayerEventRushOperation& rush() { return *player().GetRushOperation(RushEventType::Looting); }

    void openRush() {
        markOffersAsSeen();
        closeWindows();
        const std::pair<std::string, std::string> way[] = {
            {"_eventRushItemControl/_clickButton", ModalIds::RUSH_EVENT_GATE},
            {"ui-sheet-rush-event-list/Looting", ModalIds::RUSH_EVENT_ITEM_GATE}};
        for (const auto& [button, window] : way) {
            press(button);
            // A window counts as open only when its loading sign is gone too. The second button is
            // pressed after the first window has got that far.
            waitUntil([&] { return find(window) && !find(window + "/_loading"); });
            settle();
        }
    }
    // With isAnothers the account already holds another player's save, and two more confirmations
    // have to be answered before the game loads it.
    void signInAsAnn(bool isAnothers) {
        closeWindows();
        open(ModalIds::SAVE_LOAD);
        press("_loginWithGoogleButton");
        tap("accounts[0]");
        if (isAnothers) {
            waitUntil([] { return bool(find("ui-modal-confirm-action-custom")); });
            settle();
            tap("ui-modal-confirm-action-custom/confirmButton");
            waitUntil([] { return bool(find("_confirmButton")); });  // it was saved by another device
            settle();
            tap("_confirmButton");
        }
        // The loading screen has to be seen first. The home screen of the old game could otherwise
        // satisfy the next wait before the sign-in has changed anything.
        waitUntil([] { return bool(find("ui-activity-loading")); });
        waitUntil([&] { return isAtHome(); });
        closeWindows();
    }

    /// Runs this test once more, as the guest.
    std::string guestCommand() const {
        // Inherited shard settings could assign the one filtered test to another shard, and the
        // guest would run nothing. The command needs the host's folder, so only the first process
        // can build it.
        return "env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX GRAVELOT_TEST_GUEST_OF=" + host->folder().string() +
               " '" + std::filesystem::read_symlink("/proc/self/exe").string() +
               "' --gtest_brief=1 --gtest_filter=HostedGames." +
               testing::UnitTest::GetInstance()->current_test_info()->name() + " > " +
               (host->folder() / "guest.log").string() + " 2>&1";
    }

    /// Until the other process has come as far. The game goes on meanwhile.
    void meet(const std::string& point) {
        // Each side leaves its own file before it looks for the other's, or both would wait
        // forever. At "saving" the guest writes saving-guest and waits for saving-host. The files
        // stay, so a test needs a new name for each meeting.
        const std::filesystem::path folder = guestOf ? guestOf : host->folder();
        std::ofstream(folder / (point + (guestOf ? "-guest" : "-host")));
        const auto isThere = [&] { return exists(folder / (point + (guestOf ? "-host" : "-guest"))); };
        runUntil([&] { return usleep(20'000), isThere(); }, 200);
    }
};

TEST_F(HostedGames, FightRankAndTakeOverASave) {
    EXPECT_EQ(Get<TimeManager>().Now().hour(), 14);
    // Starts with a space and has no select list, so it can follow both the call that ends the
    // connections and the bare select in the assertion.
    const std::string players = " from pg_stat_activity where usename = 'gravelot_player'";
    // The clock now takes a second to answer, which a request with a timeout of 0 can't wait for.
    host->run(
        "create or replace function inside.server_time() returns timestamptz return (select now() from pg_sleep(1))");
    // Ends the player's connections and gives each up to 5000 milliseconds to go, so the hurried
    // request starts without one.
    host->run("select pg_terminate_backend(pid, 5000)" + players);
    const engine::HttpRequest hurried{.url = "local:server-time", .timeout = 0};
    EXPECT_ANY_THROW(hosted(engine::the<engine::Http>().send(hurried)));
    // The request has given up, but its work may still be under way on a worker. Only when that is
    // over can the assertion tell whether a connection was made again.
    waitUntil([] { return engine::Worker::underway() == 0; });
    host->run("do $$ begin assert exists (select" + players + "), 'the next attempt has to connect again'; end $$");
    unlock(UnlockFeatureType::EventRush);
    // An hour into the event: with 600 seconds left to its start, the clock is put 4200 seconds
    // ahead. This also replaces the slow clock from above.
    setHostsTime(
        toText(Get<TimeManager>().Now() + engine::TimeSpan::fromSeconds(rush().GetRemainTimeToStart() + 3600)));
    restart();
    becomeFighter("Anna", 400, 40);
    Get<QuestManager>().UpdateQuests(QuestType::Looting, 0, 90'000, {.force = true});
    openRush();
    enterLobby();
    const std::string anna = ownId();
    // Gives Anna a known rating in the database, from which the result of Ben's fight is reckoned
    // below.
    hosted(documentOf(anna).update({{{"elo"}, 1040}, {{"mms"}, 706}}));

    changePlayers();
    unlock(UnlockFeatureType::EventRush);
    becomeFighter("Ben", 1200, 400);
    openRush();
    press(std::string(ModalIds::RUSH_EVENT_ITEM_GATE) + "/_toggles[2]");
    run(0.5f);
    EXPECT_EQ(text("first/_nameText"), "Anna");
    enterLobby();
    EXPECT_EQ(text(lobby + "ui-control-pvp-arena-fight-player/_nameText"), "Anna");
    press(lobby + "_fightButton");
    tap(profile + "_fightButton");
    watchFight();
    takeChest();

    changePlayers();
    enterLobby();
    // Ben's fight took 14 points from the 1040 set above, though Anna's game wasn't the one
    // running.
    EXPECT_EQ(text(lobby + "_eloPointText"), "1026");
    EXPECT_EQ(arena().GetLogs().size(), 1u);
    signInAsAnn(false);
    setOwned(MoneyType::Gem, 4321);
    // The takeover below loads this save, so the test can't go on without it.
    ASSERT_EQ(hosted(player().TryToSaveCloud(false, true)), SaveLoadStateType::Success);

    changePlayers();
    signInAsAnn(true);
    restart();
    EXPECT_EQ(ownId(), anna);
    EXPECT_EQ(owned(MoneyType::Gem), 4321);
    // No local database was made beside the data folder, so the documents did go to the host.
    EXPECT_FALSE(exists(dataFolder() / "../hosted/documents.db"));

    engine::cloud::PostgresDocuments developer(host->developer);
    hosted(developer.set("gift_code/hello",
                         engine::json::Value::parse(R"({"rewards": [{"type": 1, "id": 2, "value": 30}]})")));
    // The document's key is in lower case and the code is typed in capitals, so this also checks
    // that case doesn't matter.
    EXPECT_EQ(hosted(GiftCodes::Redeem("HELLO", anna)).Data->GiveResourceContent.at(0).Value, 30);
}

TEST_F(HostedGames, TheArenaGoesOnAtANewHost) {
    becomeFighter("Anna", 400, 40);
    enterLobby();
    pressBack();
    settle();
    player().PlayerData->PVPArena()->SeasonTableId = 3;
    // Leaves the host as empty as a new one, while the device still remembers season 3. The lobby
    // has to take the season from the host and come back to 1.
    host->run("delete from inside.documents");
    setHostsTime("2026-06-03T15:30:00Z");
    // Moves the game from 14:00 to 15:30 as well, in step with the host's clock.
    skipHours(1.5);
    enterLobby();
    EXPECT_EQ(arena().SeasonTableId(), 1);
}

TEST_F(HostedGames, AKillInTheMiddleOfACloudSaveLeavesItWhole) {
    // The name and the gems are in different documents.
    const auto changeTo = [](int number) {
        player().PlayerData->Auth()->PlayerName = std::to_string(number);
        setOwned(MoneyType::Gem, number);
    };
    if (guestOf) {
        signInAsAnn(false);
        // The stream is a temporary, so the file is written and closed by the end of this line.
        // The host reads it right after the meeting.
        std::ofstream(std::filesystem::path(guestOf) / "player") << dataFolder().string() << " " << ownId();
        meet("saving");
        // Has no end of its own: the guest goes on saving until the host kills it.
        for (int number = 1000;; ++number) {
            changeTo(number);
            hosted(player().TryToSaveCloud(false, true));
        }
    }
    char pid[16] = "";
    // The shell prints the number of the background process and exits. Since env replaces itself
    // with the test, that number belongs to the guest's game. Its output goes to the log, so
    // pclose doesn't wait for it.
    FILE* shell = popen((guestCommand() + " & echo $!").c_str(), "r");
    ASSERT_TRUE(std::fgets(pid, sizeof pid, shell));
    pclose(shell);
    meet("saving");
    std::string folder, id;
    std::ifstream(host->folder() / "player") >> folder >> id;
    engine::cloud::PostgresDocuments developer(host->developer);
    const auto look = [&] { return hosted(developer.getAll({"player_auth/" + id, "player_resource/" + id})); };
    const auto numberIn = [](auto& answer) {
        // The order of the answer follows the request: 0 is the name, 1 the gems. A name that
        // isn't a number yet counts as 0, so the loop below keeps waiting.
        return std::atoi(answer.documents[0].fields["player_name"].text().c_str());
    };
    // Waits for 1004 or more, so that several saves have replaced each other, but gives up after
    // 600 looks with at least 30 seconds of sleep between them.
    for (int times = 0; times < 600; ++times) {
        auto early = look();
        if (numberIn(early) > 1003) break;
        usleep(50'000);
    }
    ::kill(std::atoi(pid), SIGKILL);
    // Looks again, since another save may have arrived between the last look and the kill.
    auto saved = look();
    const int inCloud = numberIn(saved);
    EXPECT_GT(inCloud, 1003);
    // The closing quote belongs to the search, so that 1004 isn't found in 10041.
    EXPECT_NE(saved.documents[1].fields.toJson().find(R"({"number":")" + std::to_string(inCloud) + '"'),
              std::string::npos);

    end();
    // A folder can't be renamed onto one that has files in it, so this game's own data goes first.
    // The restart then continues from what the killed guest left on disk.
    std::filesystem::remove_all(dataFolder());
    std::filesystem::rename(folder, dataFolder());
    restart();
    EXPECT_EQ(ownId(), id);
    const int onDevice = std::stoi(player().PlayerData->Auth()->PlayerName);
    // A number is changed on the device before it is sent, so the device may be ahead: 1005 there
    // with 1004 in the cloud is fine, the reverse isn't.
    EXPECT_GE(onDevice, inCloud);
    EXPECT_EQ(owned(MoneyType::Gem), onDevice);
    changeTo(77);
    EXPECT_EQ(hosted(player().TryToSaveCloud(false, true)), SaveLoadStateType::Success) << "without a question";
}

TEST_F(HostedGames, TwoPlayOnWhileTheDatabaseIsAway) {
    std::future<int> guest;
    if (!guestOf) {
        // std::system blocks until the guest ends, so it gets a thread of its own. The command is
        // built here, before that thread starts, and moves along as a copy.
        guest = std::async(std::launch::async, [command = guestCommand()] { return std::system(command.c_str()); });
    }
    becomeFighter(guestOf ? "Ben" : "Anna", 400, 40);
    enterLobby();
    const std::string id = ownId();
    pressBack();
    settle();
    meet("entered");
    // Both have been in the arena by now, and the next meeting keeps the guest from going on
    // before the database is gone.
    if (!guestOf) host->stop();
    meet("stopped");

    expectTrouble("[Err Fetch]");  // the host's time is asked at once
    expectTrouble("[Err Fetch]");  // and in the lobby
    skipHours(1.5);                // what the lobby knows is old by then
    tapArena();
    waitUntil([&] { return bool(find(ModalIds::CONFIRM_ACTION)); });
    settle();
    pressBack();
    settle();
    setOwned(MoneyType::Gem, 77);
    // Saved while the host is away, so the 77 gems found after the restart show that the device
    // kept them.
    player().Save();
    meet("failed");
    if (!guestOf) {
        host->start();
        // The clock still stood at 14:00, while both games have skipped an hour and a half. It is
        // set before the meeting, so neither retries against the old time.
        setHostsTime("2026-06-03T15:30:00Z");
    }
    meet("started");

    press(lobby + "_retryLoadingButton");
    waitForLobby();
    // Each has to find the other, which shows that both entries outlived the stop.
    EXPECT_TRUE(
        std::ranges::any_of(arena().GetPlayerCurrentRank(arena().GetMyCurrentPlayer()).players,
                            [&](const auto& other) { return other->PlayerName == (guestOf ? "Anna" : "Ben"); }));
    restart();
    EXPECT_EQ(ownId(), id);
    EXPECT_EQ(owned(MoneyType::Gem), 77);
    // Waits for the guest to finish. Its own failed checks show up here as an exit code other than
    // 0, with its log as the explanation.
    if (!guestOf) EXPECT_EQ(guest.get(), 0) << std::ifstream(host->folder() / "guest.log").rdbuf();
}

}  // namespace
}  // namespace Runtime
