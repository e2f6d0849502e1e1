#include "ui/save/GameReload.h"

#include "app/launch/GameManager.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/task/Scheduler.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/save/Toast.h"

namespace Runtime {

using engine::Task;

namespace {

Task<> Rebuild() {
    Get<GameManager>().SetUpDefaultScene();  // the settings also open above other modes, which hide the stalls' world
    Get<GameplayManager>().Dispose();
    co_await Get<TutorialManager>().Initialize();
    co_await Get<GameplayManager>().Initialize();
    Get<LootingPVPArenaEntitiesManager>().DeInitialize();
    co_await Get<LootingPVPArenaEntitiesManager>().Initialize();
    Get<GameManager>().CheckDailyTimers();
    co_await UIManager::Idle();
    co_await Get<UIManager>().ReloadUI();
}

}  // namespace

Task<bool> GameReload::Run(std::function<Task<>()> prepare) {
    const ShowActivityMessage loading{ActivityIds::LOADING, false};
    co_await WorldMessenger::PublishAsync(UIScope{}, loading);
    bool isReloaded = false;
    try {
        if (prepare) co_await prepare();
        co_await Rebuild();
        isReloaded = true;
    } catch (const std::exception&) {
        engine::log::exception("the game could not be reloaded");
    }
    const HideActivityMessage loaded{ActivityIds::LOADING, false};
    co_await WorldMessenger::PublishAsync(UIScope{}, loaded);
    if (isReloaded)
        WorldMessenger::Publish(GameplayScope{}, StartStageMessage{});
    else
        Toast("have_err_occured", ToastType::Err);
    co_return isReloaded;
}

Task<> DataUtils::ReloadGame() {
    co_await GameReload::Run([]() -> Task<> {
        SaveLoadManager& manager = Get<SaveLoadManager>();
        const std::string playerId = manager.PlayerSettingsOperation->PlayerId();
        co_await manager.LoadPlayer(playerId, true, true, false, false);
    });
}

}  // namespace Runtime
