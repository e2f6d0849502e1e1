/*
 * Restarts the game in place, one restart at a time, with the loading screen over it. A shared
 * record holds a count of the stretches in which the player may change, which others can query,
 * and a flag that lets a single reload run while later ones wait their turn.
 */
#include "ui/save/GameReload.h"

#include <utility>

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/WindowMessages.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "ui/save/Toast.h"

namespace Runtime {

using engine::Task;

struct Reloads : engine::Shared {
    int underWay = 0;
    bool isRunning = false;
};

/// Two at once would both bring a home screen: the answer of a sign-in may come while the language changes.
struct ReloadTurn {
    // Kept here so that the flag is cleared on the same object on which Run set it.
    engine::Ref<Reloads> reloads;
    ~ReloadTurn() { reloads->isRunning = false; }
};

bool GameReload::IsUnderWay() { return Get<Reloads>().underWay > 0; }
GameReload::UnderWay::UnderWay() : _reloads(&Get<Reloads>()) { ++_reloads->underWay; }
GameReload::UnderWay::~UnderWay() { --_reloads->underWay; }

Task<bool> GameReload::Run(std::function<Task<>()> prepare) {
    // Taken before the wait below, so a reload that is still queueing counts as under way too.
    const UnderWay underWay;
    // The exchange returns the old value: false lets the caller in, true makes it try again next
    // frame. The turn is created after the loop, so a waiting caller can't clear the flag of the
    // running one.
    const engine::Ref<Reloads> reloads = &Get<Reloads>();
    while (std::exchange(reloads->isRunning, true)) co_await engine::nextFrame();
    const ReloadTurn turn{reloads};
    const ShowActivityMessage loading{ActivityIds::LOADING, false};
    co_await WorldMessenger::PublishAsync(UIScope{}, loading);
    try {
        if (prepare) co_await prepare();
        co_await Get<GameManager>().StartAnew();
        co_return true;
    } catch (const std::exception&) {
        engine::log::exception("the game could not be reloaded");
    }
    // This stands after the try because C++ allows no co_await in a catch handler. Only a failed
    // reload gets here.
    const HideActivityMessage loaded{ActivityIds::LOADING, false};
    co_await WorldMessenger::PublishAsync(UIScope{}, loaded);
    Toast("have_err_occured", ToastType::Err);
    co_return false;
}

Task<> DataUtils::ReloadGame() {
    co_await GameReload::Run([]() -> Task<> {
        SaveLoadManager& manager = Get<SaveLoadManager>();
        // Read once the turn has come, so a reload that ran before and changed the player is taken
        // into account.
        const std::string playerId = manager.PlayerSettingsOperation->PlayerId();
        co_await manager.LoadPlayer(playerId, true, true, false, false);
    });
}

}  // namespace Runtime
