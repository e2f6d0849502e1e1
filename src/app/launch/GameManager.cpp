/*
 * Reacts to what happens once the launch is under way: changes of the scene type, messages about
 * ads and upsales, loss of focus, quitting and destruction. The current scene type is kept in
 * UIManager, while the groups of scene objects are kept here, and ShowOnly switches between them.
 * SubscribeAll connects the handlers to the message bus, and the subscriptions last until
 * onDestroy. Saving and counting an absence depend on _hasPlayer, which the launch sets once a
 * player is loaded and clears again when it fails.
 */
#include "app/launch/GameManager.h"

#include "app/ui/BaseModal.h"
#include "app/ui/SplashScreen.h"
#include "app/ui/UIManager.h"
#include "app/ui/UIProcessing.h"
#include "app/ui/VideoPlayerManager.h"
#include "app/world/CameraManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/ShopMessages.h"
#include "core/types/GameSceneExtensions.h"
#include "data/operations/OfflineEarnings.h"
#include "data/operations/QuestManager.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "data/save/SaveRecovery.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"
#include "ui/common/ToastManager.h"
#include "ui/common/ToolTipContainer.h"
#include "ui/rewards/FlyIconManager.h"

namespace Runtime {

using engine::Task;

COMPONENT(GameManager);

void GameManager::describe(engine::Fields<GameManager>& f) {
    // A scene may lack this one and the next: onCreate, StartServices and onDestroy test them
    // before use.
    f.optional<&GameManager::_splashScreen>("_splashScreen");
    f.optional<&GameManager::_uiProcessing>("_uiProcessing");
    f.field<&GameManager::_mainGameSceneGameObjects>("_mainGameSceneGameObjects");
    f.field<&GameManager::_lootingGameSceneGameObjects>("_lootingGameSceneGameObjects");
    f.field<&GameManager::_pvpArenaGameSceneGameObjects>("_pvpArenaGameSceneGameObjects");
    f.field<&GameManager::_pvpArenaBattleSceneGameObjects>("_pvpArenaBattleSceneGameObjects");
    f.field<&GameManager::_receiveStageRewardSceneGameObjects>("_receiveStageRewardSceneGameObjects");
}

// ---- Parts of the scene

GameSceneType GameManager::CurrentGameSceneType() const { return Get<UIManager>().CurrentGameSceneType; }

void GameManager::SetCurrentStateType(GameSceneType sceneType) { Get<UIManager>().CurrentGameSceneType = sceneType; }

// Compares groups by address, so the argument is meant to be one of the five members. Empty
// references in a group are skipped.
void GameManager::ShowOnly(const Group& shown) {
    const auto show = [](const Group& group, bool isShown) {
        for (const engine::Ref<engine::Object>& object : group)
            if (object) object->setActive(isShown);
    };
    for (const Group* group :
         {&_mainGameSceneGameObjects, &_lootingGameSceneGameObjects, &_pvpArenaGameSceneGameObjects,
          &_pvpArenaBattleSceneGameObjects, &_receiveStageRewardSceneGameObjects})
        if (group != &shown) show(*group, false);
    // Comes after the hiding, so that an object listed in two groups ends up active when one of
    // them is the shown group.
    show(shown, true);
}

void GameManager::SetupArenaBattleScene() {
    // Not awaited: the battle's objects appear without waiting for the fight's task to end.
    engine::run(Get<LootingPVPArenaEntitiesManager>().StartFightOpponent());
    ShowOnly(_pvpArenaBattleSceneGameObjects);
}

void GameManager::OnGameSceneChanged(GameSceneType sceneType) {
    // Read before the next line overwrites it; otherwise the end of a battle would go unnoticed.
    const GameSceneType previous = CurrentGameSceneType();
    SetCurrentStateType(sceneType);
    if (previous == GameSceneType::PVPArenaBattle) Get<LootingPVPArenaEntitiesManager>().HandlePVPArenaBattleEnded();
    // ShopPanelBuySkipAds is a shop type, too, but it leaves the visible group as it is.
    const bool isShopOverStalls =
        GameSceneExtensions::IsShop(sceneType) && sceneType != GameSceneType::ShopPanelBuySkipAds;
    // Other types change nothing here; their groups are shown by whoever calls the matching SetUp
    // method. Going from PVPArenaBattle to DefaultGame, for example, ends the battle and then
    // shows the main group.
    if (isShopOverStalls || sceneType == GameSceneType::DefaultGame || sceneType == GameSceneType::CharacterPanel)
        SetUpDefaultScene();
}

// ---- What happens in the game

void GameManager::SubscribeAll() {
    // The timers' handlers join the same _subscriptions, so the one dispose in onDestroy ends them
    // as well. The timers themselves don't exist yet at this point.
    KeepTimersUpToDate(_subscriptions);
    _subscriptions += WorldMessenger::Subscribe<GameSceneChangedMessage>(
        UIScope{}, [this](const GameSceneChangedMessage& message) { OnGameSceneChanged(message.ToGameSceneType); });
    _subscriptions += WorldMessenger::Subscribe<DisplayedInterstitialAds>(
        IAAScope{}, [this] { engine::run(DisplayInterstitialRewards()); });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdateUpsaleTriggeredMessage>(ShopScope{}, [this] { engine::run(DisplayUpsale()); });
}

Task<> GameManager::DisplayInterstitialRewards() {
    // The token ends the wait when this component is destroyed.
    co_await UIManager::ShowWhenIdle(ModalIds::INTERSTITIAL_ADS_REWARDS, nullptr, destroyToken());
}

Task<> GameManager::DisplayUpsale() {
    const auto isFree = [] { return MayInterrupt() && !Get<TutorialManager>().IsShowing(); };
    co_await engine::waitUntil(isFree, destroyToken());
    // Asked only after the wait, since the upsale may have ended while a window or the tutorial
    // was in the way.
    if (Get<SaveLoadManager>().PlayerShopOperation->IsShowingUpsale())
        WorldMessenger::Publish(UIScope{},
                                ShowModalMessage{ModalIds::UPSALE, engine::make<EmptyModalData>(), true, true});
}

// ---- The player leaves

// Here and not in the home screens: there is none while the game starts or changes maps.
void GameManager::onFocus(bool hasFocus) {
    // Losing focus saves; getting it back counts the time away. Before a player is loaded, neither
    // does anything.
    if (!hasFocus) return SaveOnDevice();
    if (_hasPlayer) CountAbsence();
}

void GameManager::onQuit() {
    SaveOnDevice();
    // Renewed after the save above, not before it.
    if (_hasPlayer) Get<SaveRecovery>().RenewCopy();
}

void GameManager::SaveOnDevice() {
    // Without this test, a launch that is still loading or has failed could save a player who is
    // incomplete or null.
    if (_hasPlayer) Get<SaveLoadManager>().Save(true, false);
}

void GameManager::onDestroy() {
    // First, so that no timer runs on while the managers below are taken down. The subscriptions
    // go last and stay registered until then.
    StopTimers();
    if (_uiProcessing) _uiProcessing->DeInialize();
    Get<UIManager>().Dispose();
    Get<ToolTipContainer>().Deinitialize();
    Get<CameraManager>().DeInitialize();
    Get<GameplayManager>().Dispose();
    Get<TutorialManager>().DeInitialize();
    Get<LootingPVPArenaEntitiesManager>().DeInitialize();
    Get<QuestManager>().DeInitialize();
    Get<FlyIconManager>().Deinitialize();
    Get<ToastManager>().Deinitialize();
    Get<VideoPlayerManager>().Deintialize();
    _subscriptions.dispose();
}

}  // namespace Runtime
