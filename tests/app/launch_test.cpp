#include "app/launch/GameManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/SceneMessages.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

struct LaunchTest : GameTest {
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
    start();
    EXPECT_EQ(player().PlayerSettingsOperation->PlayerId(), id);
    EXPECT_LT(engine::frameTime().unscaledTime - before, 1.3) << "waits that players notice";
    savePicture("launch-again");
}

TEST_F(LaunchTest, GoesOnWithoutTheHostedServices) {
    expectTrouble("remote");
    start(R"({"remote.url": "https://127.0.0.1:9/remote.json"})");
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
    for (const char* broken : {"", "1.x", "1..2", "99999999999"}) {
        expectTrouble("no version");
        EXPECT_TRUE(GameManager::IsHigherThanVersion(broken, true))
            << "nobody is sent to the store by \"" << broken << '"';
    }
}

TEST_F(LaunchTest, ScenesTakeTurns) {
    start();
    GameManager& game = Get<GameManager>();
    const auto isShown = [](const char* name) { return bool(engine::scene().findNamed(name)); };
    game.SetUpLootingScene();
    EXPECT_TRUE(isShown("looting-world"));
    EXPECT_FALSE(isShown("stall-world"));
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ShopPanelBuySkipAds, false});
    EXPECT_TRUE(isShown("looting-world")) << "this one leaves the scene as it is";
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ShopPanelBuyGem, false});
    EXPECT_TRUE(isShown("stall-world"));
    EXPECT_FALSE(isShown("looting-world"));
}

}  // namespace
}  // namespace Runtime
