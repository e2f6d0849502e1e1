/*
 * Runs a stage from its first guests to its tear-down. StartGameplay is a coroutine that begins
 * the world record, sets up the tutorial and then brings guests in one after another, testing its
 * token between waits so that a closed stage stops it. StopMap does the reverse: it cancels the
 * stage's token sources and de-initializes what stands or moves on the map, while objects and
 * references stay. DeInitializeCurrentMap goes further and depends on its order: StopMap completes
 * the list of workers, ReturnActors reads it, and ForgetMap clears it.
 */
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/event_offer/EventOfferStageContainer.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/points/DummyPath.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/TravelTools.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/AdsStall.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

using engine::Object;
using engine::Ref;

engine::Task<> GameplayManager::StartGameplay() {
    const engine::Token token = StageToken();
    token.throwIfCancelled();  // a greeting that the next stage change has closed
    Get<SaveLoadManager>().PlayerWorldOperation->Begin();
    PlayMusic();
    co_await SetupTutorial();
    // Setting up the tutorial may wait for a table to load, and the stage can be closed meanwhile.
    // Without this test the message below would go out for a stage that is gone.
    token.throwIfCancelled();
    WorldMessenger::Publish(GameplayScope{}, StartStageAfterFinishedSetupTut{});

    // Copies: guests change the lists while others still come in, and a tear-down empties them.
    const Lines<ReceiveOrderPoint> lines = _receiveOrderPoints;
    // Each arrival is awaited before the next point is looked at, so guests come in one at a time.
    for (const auto& [id, points] : lines)
        for (const Ref<ReceiveOrderPoint>& point : points) {
            // Asked anew for each point because the turn before may have suspended, and the copied
            // list would go on naming the points of a closed stage.
            token.throwIfCancelled();
            if (!point->IsAvailable()) continue;
            // A point held by a group or a container guest already has its visitor, who only has
            // to set off. The other available points go to SpawnGuest.
            if (point->IsUsedByGroupGuest())
                co_await point->GroupGuest()->StartMove();
            else if (point->IsUsedContainerGuest())
                co_await point->ContainerGuest()->StartMove();
            else
                co_await SpawnGuest(point);
        }
    const Lines<WaitingReceiveOrderPoint> queues = _waitingReceiveOrderPoints;
    for (const auto& [key, places] : queues)
        for (size_t i = 0; i < places.size(); ++i) {
            token.throwIfCancelled();
            // Each guest takes the foremost free place, whichever that is.
            const auto isFree = [](const Ref<WaitingReceiveOrderPoint>& place) { return place->IsAvailable(); };
            // One turn per place is the upper limit. With three places of which the first is
            // taken, two turns can fill the other two, and the third turn then stops here.
            if (std::ranges::none_of(places, isFree)) break;
            // The place only lends its order and row ids to the search. When no order point is
            // found for them, this turn adds nobody and the loop goes on.
            if (const auto point = TryGetReceiveOrderPoint(places[i]->OrderId(), places[i]->RowOrderId()))
                co_await SpawnGuest(point);
        }
    co_await SendFirstRunners(token);
}

void GameplayManager::StopMap() {
    // Cancelled before the rest, so that work waiting on these sources ends instead of resuming on
    // parts that are de-initialized below.
    _lifeTimeStage.cancel();
    _nextStageCts.cancel();
    _takesExtraHands = false;
    for (const auto& [product, timer] : _eventOfferPackTimers) timer->DeInitialize();
    if (_eventOfferMap) _eventOfferMap->Deinitialize();
    if (_shopEventOfferDailyRewardTimer) _shopEventOfferDailyRewardTimer->DeInitialize();
    for (const Ref<Stall>& stall : _stalls) stall->DeInitialize();
    for (const auto& runner : engine::scene().findAll<CharacterGoOnPath>(true)) runner->DeInitialize();
    // Neither the container nor the map is taken for granted, so a stage that lacks one of them
    // can still be stopped.
    if (_stageContainer) {
        for (const auto& part : _stageContainer->TriggeredByUpgrades()) part->DeIntialize();
        for (const auto& point : _stageContainer->StaffSpawnPoints()) point->DeInitialize();
        for (const auto& path : _stageContainer->DummyPaths()) path->Deinitialize();
        for (const auto& vehicle : _stageContainer->ContainerGuests()) vehicle->DeIntialize();
    }
    if (_map) {
        for (const auto& path : _map->ZombieOnMapPaths()) path->DeInitialize();
        for (const auto& path : _map->StaffTravelPaths()) path->DeInitialize();
    }
    for (const auto& [id, points] : _receiveOrderPoints)
        for (const Ref<ReceiveOrderPoint>& point : points) point->DeInitialize();

    // Extra hands that have not joined yet, or that were to leave, belong to the stage, too.
    std::vector<Ref<Character>> others = std::exchange(_leavingWorkers, {});
    // Either of these may be null, and either may already be in _characters or among the leavers.
    // The loop below sorts that out.
    others.insert(others.end(), {_characterHelper, _extraWorker});
    // Tested against the growing list, so a worker who is named twice is added once. With A in
    // _characters and A, B, null, B in others, only B is added, and only once. Each of them is
    // then de-initialized once here and returned to the pool once by ReturnActors.
    for (const Ref<Character>& worker : others)
        if (worker && !std::ranges::count(_characters, worker)) _characters.push_back(worker);
    for (const Ref<Character>& worker : _characters) worker->DeInitialize();
    for (const auto& guest : engine::scene().findAll<Guest>()) guest->DeInitialize();
    for (const auto& bubble : engine::scene().findAll<AdsStall>()) bubble->DeInitialize();
    for (const auto& tool : engine::scene().findAll<StaffTravelTool>()) tool->DeInitialize();
    for (const auto& tool : engine::scene().findAll<PetTravelTool>()) tool->DeInitialize();

    if (_map)
        for (const auto& part : _map->object().findAllBelow<IShouldDeInitialize>(true)) part->DeInitialize();
    if (_stageContainer) _stageContainer->DeInitialize();
}

// Stops the map but leaves actors out of the pool, references set and stage objects alive, unlike
// DeInitializeCurrentMap.
void GameplayManager::QuickDeintializeCurrentMap() { StopMap(); }

void GameplayManager::DeInitializeCurrentMap(bool shouldNotStopMusic, bool ignoreTut) {
    if (!shouldNotStopMusic) Get<AudioManager>().StopMusic();
    // Its game and its managers are taught beside the queue. At home they would block the screen for what isn't there.
    if (_eventOfferMap) Get<TutorialManager>().QuickTut().TurnOffTutorial(false);
    StopMap();
    // Has to stand between its neighbours: StopMap has just added the helper, the extra worker and
    // the leavers to _characters, and ForgetMap is about to empty that list.
    ReturnActors();
    ForgetMap();
    if (const Ref<Object> place = engine::scene().findNamed(STAGE_CONTAINER))
        for (const Ref<Object>& stage : place->children()) engine::scene().destroy(*stage);
    if (!ignoreTut) TurnOffTutorial();
}

// Workers are taken from _characters, the other actors are searched for in the scene. A worker
// missing from the list would not be returned.
void GameplayManager::ReturnActors() const {
    PoolManager& pool = Get<PoolManager>();
    for (const Ref<Character>& worker : _characters) pool.Return(&worker->object());
    const auto returnAll = [&](const auto& things) {
        for (const auto& thing : things) pool.Return(&thing->object());
    };
    returnAll(engine::scene().findAll<Guest>());
    returnAll(engine::scene().findAll<StaffTravelTool>());
    returnAll(engine::scene().findAll<PetTravelTool>());
    returnAll(engine::scene().findAll<NewBox>());
}

// Only lets go of references, without de-initializing or destroying anything itself, so StopMap
// and ReturnActors must have run before. _leavingWorkers isn't cleared here because StopMap has
// already emptied it.
void GameplayManager::ForgetMap() {
    _map = nullptr;
    _stageContainer = nullptr;
    _eventOfferMap = nullptr;
    _eventOfferPackTimers.clear();
    _stalls.clear();
    _characterMain = nullptr;
    _characterHelper = nullptr;
    _extraWorker = nullptr;
    _characters.clear();
    _guests.clear();
    _receiveOrderPoints.clear();
    _processOrderPoints.clear();
    _carWaitingPoints.clear();
    _waitingReceiveOrderPoints.clear();
    _tipPoints.clear();
    _receiveFoodPoints.clear();
    _pathsToStallIds.clear();
}

}  // namespace Runtime
