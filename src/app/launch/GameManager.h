#pragma once
#include <string>
#include <utility>
#include <vector>

#include "app/launch/FeatureTimers.h"
#include "core/types/Features.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace Runtime {

class SplashScreen;
class UIProcessing;

/// Starts the game: brings up every manager in a fixed order, loads the player and ends on the home screen. Afterwards
/// it keeps the feature timers and shows the part of the scene that the player is in.
class GameManager : public engine::Component, public FeatureTimers {
public:
    GameSceneType CurrentGameSceneType() const;
    void SetCurrentStateType(GameSceneType sceneType);

    // Each shows one part of the scene and hides the others.
    void SetUpDefaultScene() { ShowOnly(_mainGameSceneGameObjects); }
    void SetUpLootingScene() { ShowOnly(_lootingGameSceneGameObjects); }
    void SetUpArenaGameScene() { ShowOnly(_pvpArenaGameSceneGameObjects); }
    void SetupArenaBattleScene();
    void SetUpReceiveRewardModeScene() { ShowOnly(_receiveStageRewardSceneGameObjects); }

    /// After another player was loaded, or the same one anew: all that the launch sets up for a player follows.
    engine::Task<> StartAnew();

    struct Update {
        bool isSoftUpdate = false;
        bool isForcedUpdate = false;
    };
    static Update CheckVersion();
    /// Compares whole numbers between dots, as many as both texts have.
    static bool IsHigherThanVersion(const std::string& versionOnRemoteConfig, bool includeEqual);

    void onCreate() override;
    void onFocus(bool hasFocus) override;
    void onQuit() override;
    void onDestroy() override;

    static void describe(engine::Fields<GameManager>& f);

private:
    using Group = std::vector<engine::Ref<engine::Object>>;

    static void Setup();
    static void SetResolutionWithPreservedWidth(int targetWidth);

    engine::Task<> LaunchGame();
    engine::Task<> StartCore();
    engine::Task<> StartServices();
    engine::Task<> StartPlayer();
    engine::Task<> LoadNewPlayerFromCloud();
    engine::Task<> StartDevice();  ///< what is the same for each player

    // The launch and each reload go through these.
    static void WelcomePlayer();         ///< in his language, with his settings
    engine::Task<bool> StartFeatures();  ///< answers whether the stage is new
    engine::Task<> ShowHome(bool isNewStage);
    engine::Task<> PlayVideoOpenGame();

    void SubscribeAll();
    void OnGameSceneChanged(GameSceneType sceneType);
    engine::Task<> DisplayInterstitialRewards();
    engine::Task<> DisplayUpsale();
    void ShowOnly(const Group& group);
    void SaveOnDevice();

    engine::Ref<SplashScreen> _splashScreen;
    engine::Ref<UIProcessing> _uiProcessing;
    Group _mainGameSceneGameObjects;
    Group _lootingGameSceneGameObjects;
    Group _pvpArenaGameSceneGameObjects;
    Group _pvpArenaBattleSceneGameObjects;
    Group _receiveStageRewardSceneGameObjects;
    engine::Subscriptions _subscriptions;
    bool _hasPlayer = false;  // documents may be saved from then on
};

}  // namespace Runtime
