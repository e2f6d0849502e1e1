/*
 * Launches the whole game under good and bad conditions and checks that the player reaches the
 * home screen, then looks at things that run from the launch on: version checks, counted time,
 * drawing quality and changes of scene. Tests that need the default launch call start. Those that
 * interfere call prepare, put their replacements in place, load the game and then let it reach
 * home. Troubles that a launch is to report are announced before they can happen.
 */
#include "app/launch/GameManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/SceneMessages.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/render/Drawing.h"
#include "support/GameTest.h"
#include "support/StandInWindow.h"

namespace Runtime {
namespace {

struct LaunchTest : GameTest {
    // Looked up on each call, so that a test which starts the game twice doesn't hold on to what
    // belonged to the first start.
    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
};

TEST_F(LaunchTest, NewAndReturningPlayersReachTheHomeScreen) {
    start();
    const std::string id = player().PlayerSettingsOperation->PlayerId();
    EXPECT_FALSE(id.empty());
    EXPECT_TRUE(player().PlayerTrackingOperation->IsCompletedTutorialId(TutorialId::MAP1_START_MAP_CUTSCENE));
    EXPECT_TRUE(Get<GameManager>().PiggyBankTimer);
    EXPECT_TRUE(Get<GameManager>().TryGetMiniGameEventTimer(EventId::BoatBreaker));
    EXPECT_FALSE(Get<GameManager>().TryGetMiniGameEventTimer(EventId::EventOffer));
    savePicture("launch-new");

    const double before = engine::frameTime().unscaledTime;
    // The second start finds what the first one saved, so the id must be the same and the launch
    // must be short. The time is the engine's unscaled one, measured across the whole start.
    start();
    EXPECT_EQ(player().PlayerSettingsOperation->PlayerId(), id);
    EXPECT_LT(engine::frameTime().unscaledTime - before, 1.3) << "waits that players notice";
    savePicture("launch-again");
}

TEST_F(LaunchTest, SpeaksThePlayersLanguageFromTheFirstPictureOn) {
    start();
    LocalizationManager::SetLanguage("German");
    prepare();
    engine.load("game");
    runUntil([] { return bool(find(ActivityIds::LOADING)); });
    // The language is already right while the player's data isn't loaded yet, so it can't have
    // been taken from there. This is why the launch is stopped at the loading picture and finished
    // only afterwards.
    EXPECT_FALSE(player().PlayerData);
    EXPECT_EQ(LocalizationManager::SelectedLocale(), "German");
    reachHome();
}

TEST_F(LaunchTest, GoesOnWithoutTheHostedServices) {
    expectTrouble("remote");
    start(R"({"remote.url": "https://127.0.0.1:9/remote.json"})");
}

TEST_F(LaunchTest, GoesOnWithBrokenRemoteValues) {
    // The answer itself succeeds and is valid JSON; only the values are wrong: a broken text
    // inside a text, words in place of numbers, a list or an object of the wrong shape, an empty
    // version.
    constexpr const char* values = R"({"pvp_season": "{oops", "event_offer": {"seasons": 5}, "event_rush_star": "soon",
        "general_config": "[]", "auto_save_delay": "often",
        "game_newest_version_v2": "soon", "game_lowest_version_v2": ""})";
    prepare(R"({"remote.url": "local:remote"})");
    // This coroutine captures nothing, as values is a constant. Captures would live in the lambda
    // and not in the coroutine, and would have to outlast it.
    engine::the<engine::Http>().answer("local:remote", [](const auto&) -> engine::Task<engine::HttpResponse> {
        co_return engine::HttpResponse{200, values};
    });
    for (const char* trouble :
         {"no version: \"soon\"", "event_offer", "event_rush_star", "general_config", "pvp_season"})
        expectTrouble(trouble);
    engine.load("game");
    reachHome();
    EXPECT_FALSE(find("splash/_forceUpdateGo")) << "a typing mistake sends nobody to the store";
}

TEST_F(LaunchTest, GoesOnWithoutItsFilm) {
    prepare();
    engine.load("game");
    // The clip is exchanged after loading, when the scene has its video player, and before
    // reachHome lets the launch go on to it.
    engine::scene().find<engine::VideoPlayer>(true)->clip = "lost";
    expectTrouble("lost");
    reachHome();
    EXPECT_TRUE(player().PlayerTrackingOperation->IsCompletedTutorialId(TutorialId::MAP1_START_MAP_CUTSCENE));
}

struct SignedIn final : engine::SignIn {
    // The id is fixed, so that the test can tell that the player took it over from the sign-in.
    std::optional<User> currentUser() const override { return User{"abcdefghij0123456789", false}; }
};

/// An empty database that can't be reached at first.
struct FarCloud final : engine::cloud::Client {
    // Only getAll heeds this. The other calls answer at once with nothing, and writes are dropped.
    bool isReached = false;

    engine::Task<engine::cloud::Snapshot> get(std::string) override { co_return engine::cloud::Snapshot(); }
    engine::Task<engine::cloud::Look> getAll(std::vector<std::string> paths) override {
        // Fails one frame later and not within the call, as a network would. The paths are taken
        // by value and so survive the wait.
        co_await engine::nextFrame();
        if (!isReached) throw std::runtime_error("far away");
        // One empty snapshot for each path asked for, in place of documents that don't exist.
        co_return engine::cloud::Look{std::vector<engine::cloud::Snapshot>(paths.size())};
    }
    engine::Task<> setAll(engine::cloud::Writes, int64_t) override { co_return; }
    engine::Task<> update(std::string, engine::cloud::Changes) override { co_return; }
    engine::Task<std::vector<engine::cloud::Snapshot>> find(std::string, engine::cloud::Query) override {
        co_return std::vector<engine::cloud::Snapshot>();
    }
    engine::Task<int64_t> count(std::string, engine::cloud::Query) override { co_return 0; }
};

TEST_F(LaunchTest, SignedInPlayerOnANewDeviceRetriesUntilTheCloudAnswers) {
    prepare();
    SignedIn signIn;
    FarCloud cloud;
    const engine::Provided<engine::SignIn> user(signIn);
    const engine::Provided<engine::cloud::Client> documents(cloud);
    // Three failures are expected: one from the launch itself and two from the retries in the
    // loop. The retry after the cloud is reached is the fourth attempt.
    for (int attempt = 0; attempt < 3; ++attempt) expectTrouble("far away");
    engine.load("game");
    for (int i = 0; i < 2; ++i) {
        tap("retry/_retryButton");
        run(1);
        EXPECT_FALSE(isAtHome());
    }
    cloud.isReached = true;
    tap("retry/_retryButton");
    reachHome();
    EXPECT_EQ(player().PlayerSettingsOperation->PlayerId(), signIn.currentUser()->id);
    // Ends the game while signIn and cloud still exist, for both are local to this test.
    end();
}

struct VersionTest : GameTest {};

TEST_F(VersionTest, ComparesWholeNumbers) {
    // The installed one is 0.1.0.
    for (const auto& [remote, isHigher, isHigherOrEqual] : {std::tuple("0.1.0", false, true),
                                                            {"0.1", false, true},
                                                            {"0.1.0.7", false, true},
                                                            {"0.0.99", true, true},
                                                            {"0.2", false, false},
                                                            {"0.1.10", false, false},
                                                            {"1", false, false}}) {
        EXPECT_EQ(GameManager::IsHigherThanVersion(remote, false), isHigher) << remote;
        EXPECT_EQ(GameManager::IsHigherThanVersion(remote, true), isHigherOrEqual) << remote;
    }
    // Nothing at all, a letter, an empty place between dots, and a number too large for 32 bits.
    // Each is reported, and the installed version then counts as new enough.
    for (const char* broken : {"", "1.x", "1..2", "99999999999"}) {
        expectTrouble("no version");
        EXPECT_TRUE(GameManager::IsHigherThanVersion(broken, true))
            << "nobody is sent to the store by \"" << broken << '"';
    }
}

TEST_F(LaunchTest, TimeOfPlayingIsCounted) {
    start();
    const int before = player().PlayerWorldOperation->PlayTime();
    // One second more than is expected to be counted, so that the count due at 40 has surely come.
    // The last time online must have been renewed on the way, or it would now be over 40 seconds
    // old.
    run(41);
    EXPECT_EQ(player().PlayerWorldOperation->PlayTime() - before, 40);
    EXPECT_LT(Get<TimeManager>().Now() - player().PlayerGeneralOperation->GeneralLastTimeOnline(),
              engine::TimeSpan::fromSeconds(20));
}

TEST_F(LaunchTest, SlowDevicesDrawLessFinely) {
    using engine::GraphicsQuality;
    start();
    const auto playAt = [&](float framesPerSecond) {
        // Plays 110 seconds with frames of even length: 2200 frames of 0.05 seconds at 20 a
        // second.
        for (float seconds = 0; seconds < 110; seconds += 1 / framesPerSecond) step(1 / framesPerSecond);
    };
    const int chosen = GraphicsQuality::chosen;
    playAt(20);
    // By itself the game stops one level before the cheapest. That one is reached only by the
    // player's choice, as the end of this test shows, and fast frames bring back the chosen level
    // but nothing finer.
    EXPECT_EQ(GraphicsQuality::level, GraphicsQuality::Cheapest - 1);
    playAt(60);
    EXPECT_EQ(GraphicsQuality::level, chosen);
    GraphicsQuality::choose(GraphicsQuality::Cheapest);
    playAt(30);
    EXPECT_EQ(GraphicsQuality::level, GraphicsQuality::Cheapest);
}

TEST_F(LaunchTest, ScenesTakeTurns) {
    StandInWindow::define(ModalIds::SHOP);
    start();
    GameManager& game = Get<GameManager>();
    const auto isShown = [](const char* name) { return bool(engine::scene().findNamed(name)); };
    game.SetUpLootingScene();
    EXPECT_TRUE(isShown("looting-world"));
    EXPECT_FALSE(isShown("stall-world"));
    // The order matters: this message must come while the looting scene is shown, or it couldn't
    // prove that the scene is left alone. The effects are checked without a step between, so they
    // must happen within Publish.
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ShopPanelBuySkipAds, false});
    EXPECT_TRUE(isShown("looting-world")) << "this one leaves the scene as it is";
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ShopPanelBuyGem, false});
    EXPECT_TRUE(isShown("stall-world"));
    EXPECT_FALSE(isShown("looting-world"));
}

}  // namespace
}  // namespace Runtime
