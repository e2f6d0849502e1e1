/*
 * Builds a stage in the scene and makes it ready to play. GenerateMap sets the order: the map is
 * placed first, then points, characters and stalls are set up, and bought upgrades are applied
 * last, because each step reads members that earlier ones have set. The id maps filled on the way
 * are those that the stage's lookups search. Steps that wait carry the stage's token and check it
 * before they touch shared members again. The remaining methods serve the running stage too, as
 * when a character joins or a rider is unlocked.
 */
#include <algorithm>

#include "app/world/CameraManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/IWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Heap.h"
#include "engine/graphics/Face.h"
#include "engine/paths/CurvePath.h"
#include "engine/physics/BoxCollider.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/DummyPath.h"
#include "gameplay/points/MainSpawnPoint.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "gameplay/stage/MapManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"
#include "gameplay/upgrades/UpgradeFactory.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

// A tear-down may come at every wait: each step ends as cancelled then, and touches nothing of the next stage.
Task<> GameplayManager::GenerateMap(bool shouldApplyStartData) {
    const Ref<Object> place = engine::scene().findNamed(STAGE_CONTAINER);
    if (!place) co_return;  // a scene without a world
    // Taken before the first wait, so that it belongs to this build; a token fetched later could
    // already be that of the next stage.
    const engine::Token token = StageToken();
    _guestId = 1;
    co_await PlaceMap(place, PrefabKeys::GetStage(CurrentVisualWorldId(), CurrentStageId()), token);
    _stageContainer = _map.as<Runtime::StageContainer>();
    _stageContainer->Initialize();
    _stalls = _stageContainer->Stalls();
    Get<MapManager>().Initialize(_stageContainer->PathCreators());
    ShowStage(token);
    CheckAndAddStalls(true);
    co_await SetUpPoints(token);
    SetUpStagePoints();
    co_await PlaceMainCharacter(token);
    co_await CheckAndDisplayHelper(true);
    _takesExtraHands = true;
    co_await CheckAndDisplayExtraWorker();
    co_await PlaceStaff(token);
    // Has to follow PlaceMainCharacter, because the bonus is read from the main character's stats.
    if (shouldApplyStartData) GiveStartGold();
    co_await SetUpStalls(token);

    for (const auto& part : _stageContainer->object().findAllBelow<IShouldInitialize>(true)) part->Initialize();
    for (const auto& part : _stageContainer->TriggeredByUpgrades()) part->Initialize();
    // Comes after characters and stalls are in place: the rider, for one, is given to those who
    // are in _characters at this moment.
    ApplyDataFromUpgrades();
    FinishMap(StageGold());
    // Cleared at the very end, so a build that is cancelled on the way leaves both flags as they
    // were.
    IsTransitioningFromEventOffer = IsTransitioningFromWorld = false;
}

void GameplayManager::FinishMap(MoneyType money) {
    Get<InputManager>().FinishedSetUp();
    // The gold displays show what the stage begins with.
    const engine::BigInt gold = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(money);
    WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{money, gold, false, false});
    // The screen is still covered.
    engine::forgetUnseenPictures();
    engine::returnFreeMemory();
}

// The address and the token are taken by value because this coroutine outlives the caller's
// temporaries at its waits. _map is set after the last wait, so a cancelled build does not put its
// map in place of another.
Task<> GameplayManager::PlaceMap(Ref<Object> place, std::string address, engine::Token token) {
    for (const Ref<Object>& old : place->children()) engine::scene().destroy(*old);
    const Ref<Object> stage = co_await Get<PoolManager>().Rent(address, true, token);
    stage->setParent(place.get());
    stage->setLocalPosition({0, 0, 0});
    co_await engine::delay(0.2f, token);
    _map = stage->get<MapContainer>();
}

void GameplayManager::ShowStage(const engine::Token& token) const {
    InputManager& input = Get<InputManager>();
    input.SetupCamera(_map->BoundMap());
    Get<CameraManager>().SetupCamera(_map->UnitWidth());
    // The scroll runs on its own and is not waited for; the token ends it together with the stage.
    run(input.ForceScrollToPosition(FirstView(), token));
}

engine::vec3 GameplayManager::FirstView() const {
    const Ref<Object>& centre = _map->CenterViewPoint();
    return (centre ? *centre : _stageContainer->MainSpawnPoint()->object()).position();
}

Task<> GameplayManager::SetUpPoints(engine::Token token) {
    // This Ref keeps the map alive during the waits below, even if a tear-down replaces _map
    // meanwhile; the loops walk lists that belong to it.
    const Ref<MapContainer> held = _map;
    const MapContainer& stage = *held;
    for (const auto& path : stage.ZombieOnMapPaths()) {
        co_await path->Initialize(_defaultConfig);
        // Initialize gets no token, so the check stands after each wait. Without it the loops
        // would go on and file points of the old stage in the maps of the next.
        token.throwIfCancelled();
    }

    for (const auto& point : stage.ProcessOrderPoints()) {
        _processOrderPoints[point->Id()].push_back(point);
        point->Initialize(_defaultConfig.timeReceiveOrder);
    }
    for (const auto& point : stage.ReceiveOrderPoints()) {
        _receiveOrderPoints[point->Id()].push_back(point);
        co_await point->Initialize();
        token.throwIfCancelled();
    }
    for (const auto& point : stage.TipPoints()) {
        point->Initialize();
        // Tip points are one to an id, unlike the points above, which share an id in a list.
        // emplace keeps the first one, so a duplicate is reported instead of being dropped
        // silently.
        if (!_tipPoints.emplace(point->Id(), point).second)
            throw engine::InputError("two tip points have the id " + std::to_string(point->Id()));
    }
    for (const auto& path : stage.StaffTravelPaths()) path->Initialize();
}

// Nothing waits in here, so no tear-down can come in between and no token is needed.
void GameplayManager::SetUpStagePoints() {
    const Runtime::StageContainer& stage = *_stageContainer;
    stage.MainSpawnPoint()->Initialize();
    for (const auto& path : stage.DummyPaths()) path->Initialize(_defaultConfig);
    for (const auto& point : stage.CarWaitingPoints()) {
        _carWaitingPoints[point->OrderId()].push_back(point);
        point->Initialize();
    }
    for (const auto& point : stage.WaitingReceiveOrderPoints()) {
        _waitingReceiveOrderPoints[QueueKey(point->OrderId(), point->RowOrderId())].push_back(point);
        point->Initialize();
    }
    _receiveFoodPoints = stage.ReceiveFoodPoints();
    for (const auto& point : _receiveFoodPoints) point->Initialize();
    for (const auto& vehicle : stage.ContainerGuests()) vehicle->Initialize();
}

Task<> GameplayManager::PlaceMainCharacter(engine::Token token) {
    const Ref<Object> character = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_MAIN_CHARACTER, true, token);
    // The local Ref stays with this character, while _characterMain may belong to another stage
    // after the wait. The comparison below relies on that difference.
    const auto main = _characterMain = character->get<Runtime::CharacterMain>();
    _characters.push_back(main);
    const Ref<Runtime::MainSpawnPoint> home = _stageContainer->MainSpawnPoint();
    character->setPosition(home->object().position());
    main->Visual().setRotation(home->object().rotation());
    co_await main->Initialize(engine::make<MainCharacterData>(_stageContainer->MainRole(), _defaultConfig,
                                                              _stageContainer->ChefHighOffset()));
    if (token.isCancelled() && _characterMain != main) main->DeInitialize();  // has come to life in the pool
    token.throwIfCancelled();
    main->SetTarget(home);
}

Task<> GameplayManager::PlaceStaff(engine::Token token) {
    // A copy of the list, since _stageContainer may change during the waits in the loop.
    const std::vector<Ref<StaffSpawnPoint>> points = _stageContainer->StaffSpawnPoints();
    for (const Ref<StaffSpawnPoint>& point : points) {
        const Ref<Staff> staff = co_await point->Initialize();
        token.throwIfCancelled();
        // A point may yield no staff; a null must not enter _characters, which other loops
        // dereference untested.
        if (staff) _characters.push_back(staff);
    }
    run(_characterMain->UpdateAfterInitStaffs());  // his pets follow a second later; the stage doesn't wait for them
}

void GameplayManager::GiveStartGold() {
    const float bonus = _characterMain->GetTotalStatValue(Gameplay::StatType::StartingCash);
    const SaveLoadManager& save = Get<SaveLoadManager>();
    // Sets the purse rather than adding to it. The cast drops the fraction: a start gold of 100
    // and a bonus of 25.7 give 125.
    save.PlayerResourceOperation->SetResource(StageGold(), _currentStartGold + int64_t(bonus), false);
    Get<SaveLoadManager>().Save();
}

Task<> GameplayManager::SetUpStalls(engine::Token token) {
    Get<OrderProcessManager>().ResetStageData();
    std::vector<Task<>> starts;  // together, for each of them waits for its icon
    for (const Ref<Stall>& stall : _stalls) {
        const int stallId = stall->StallId();
        // Paths, profit and costs are worked out before the stall's own Initialize is called.
        IndexPathsTo(stallId);
        const StallConfigItem& config = GetStallConfig(stallId);
        CalculateProfitAndUpgradeGoldRequired(stallId, config);
        Calculate(stallId, config);
        starts.push_back(stall->Initialize(TryGetStallData(stallId), config, _currentStarsConfig, _defaultConfig));
    }
    co_await engine::whenAll(std::move(starts));
    token.throwIfCancelled();
    // The order manager gets the stalls after all of them have finished starting, and not at all
    // if the stage was torn down meanwhile.
    Get<OrderProcessManager>().SetStageData(_stalls);
}

// Files the outward paths under each stall they serve: a path that serves 1 and 3 appears in both
// lists. emplace leaves an existing entry untouched, so a changed set of paths needs the old entry
// removed first.
void GameplayManager::IndexPathsTo(int stallId) {
    std::vector<Ref<StaffTravelPath>> paths;
    for (const Ref<StaffTravelPath>& path : _map->StaffTravelPaths())
        if (!path->IsBackPath() && std::ranges::count(path->ServedStallIds(), stallId)) paths.push_back(path);
    _pathsToStallIds.emplace(stallId, std::move(paths));
}

const StallConfigItem& GameplayManager::GetStallConfig(int stallId) const {
    return FirstRow(_currentStallsConfig, &StallConfigItem::stallId, stallId);
}

Ref<StaffData> GameplayManager::GetStaffData(int id, StaffType staffType, int characterId, CharacterSpeedType speedType,
                                             bool isEventOffer, bool isOverrideCharacterPrefab) const {
    // Event staff have no main character behind them and a fixed speed, and the map may still be
    // missing. The branch below reads _stageContainer untested and so needs a placed stage; it
    // also ignores isOverrideCharacterPrefab.
    if (isEventOffer)
        return engine::make<StaffData>(id, characterId, WorkerRole(), nullptr, Constants::EVENT_OFFER_STAFF_MOVE_SPEED,
                                       _map ? _map->ChefHighOffset() : 0.f, isOverrideCharacterPrefab);
    const bool isLikeMain = StaffTypeExtensions::IsSameRoleAsMain(staffType, !_stageContainer->CanMainOrder());
    return engine::make<StaffData>(
        id, characterId, isLikeMain ? _stageContainer->MainRole() : _stageContainer->WaiterRole(), _characterMain,
        _defaultConfig.GetSpeed(speedType),
        isLikeMain ? _stageContainer->ChefHighOffset() : _stageContainer->WaiterHighOffset(), false);
}

void GameplayManager::AddCharacter(Ref<Character> staff, bool priority) {
    // Lookups take the first match, so priority decides who gets work first: C added to A, B with
    // priority gives C, A, B.
    _characters.insert(priority ? _characters.begin() : _characters.end(), staff);
    if (!IsInEventOffer()) ApplyDataFromUpgradesWhenHaveNewCharacter(staff);
}

void GameplayManager::ApplyUpgrades(bool onlyForNewCharacters) {
    for (const StageUpgradeConfigItem& upgrade : _currentUpgradeConfigs) {
        if (!IsCompletedUpgrade(upgrade.upgradeId)) continue;
        // Execute is not told who is new; the filter just limits which kinds of upgrade run again.
        if (onlyForNewCharacters && !UpgradeTypeExtensions::ShouldUpdateForNewCharacters(upgrade.upgradeType)) continue;
        if (const auto effect = UpgradeFactory::TryGetUpgrade(upgrade.upgradeType))
            effect->Execute(upgrade.target, upgrade.buffValue, true, upgrade.upgradeId);
    }
}

void GameplayManager::ApplyDataFromUpgrades() {
    // UpdateStageRider returns early while this flag is set, so without the reset the characters
    // of a new stage would get no rider.
    _isTriggeredRider = false;
    ApplyUpgrades(false);
    UpdateStageRider();
}

void GameplayManager::ApplyDataFromUpgradesWhenHaveNewCharacter(const Ref<Character>& newCharacter) {
    ApplyUpgrades(true);
    // UpdateStageRider serves those present when the rider is unlocked; whoever joins later gets
    // it here.
    if (_isTriggeredRider && _stageContainer->IsHaveRider())
        run(newCharacter->StandOnRider(_stageContainer->RiderPrefabName()));
}

void GameplayManager::UpdateStageRider() {
    if (!_stageContainer || !_stageContainer->IsHaveRider() || _isTriggeredRider) return;
    const std::vector<int>& upgrades = _stageContainer->RiderUpgradeIds();
    const auto isBought = [this](int upgradeId) { return IsCompletedUpgrade(upgradeId); };
    // No listed upgrades means the rider is there from the start. With 4 and 9 listed and just 4
    // bought, it appears unless both are required.
    const bool isOn =
        upgrades.empty() || (_stageContainer->RiderRequiredBothUpgrade() ? std::ranges::all_of(upgrades, isBought)
                                                                         : std::ranges::any_of(upgrades, isBought));
    if (!isOn) return;
    _isTriggeredRider = true;
    for (const Ref<Character>& worker : _characters) run(worker->StandOnRider(_stageContainer->RiderPrefabName()));
}

Task<> GameplayManager::SpawnEffect(engine::vec3 spawnPosition) {
    const Ref<Object> effect = co_await Get<PoolManager>().Rent(PrefabKeys::PREFAB_OPEN_NEW_BOX);
    effect->setPosition(spawnPosition);
}

}  // namespace Runtime
