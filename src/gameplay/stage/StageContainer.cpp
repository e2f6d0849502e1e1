/*
 * Describes the fields of the stage's map classes for reflection and holds their methods that are
 * not inline. StageContainer::Initialize finds the template container below the stage object and
 * passes the call on to it, which passes it on to its two paths; DeInitialize takes the same way.
 * The role getters bundle the cooking and ordering settings of a worker into one value. A field
 * added in the header has to be listed in describe here as well.
 */
#include "gameplay/stage/StageContainer.h"

#include "engine/paths/CurvePath.h"
#include "engine/physics/BoxCollider.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
#include "gameplay/objects/Thrower.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/points/DummyPath.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/points/MainSpawnPoint.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/ThroughWallPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"

namespace Runtime {

COMPONENT(StageContainer);
COMPONENT(StageTemplateContainer);

void StageTemplateContainer::describe(engine::Fields<StageTemplateContainer>& f) {
    // Either path may be absent, so Initialize and DeInitialize test each by itself: a container
    // with goPath alone still sets that one up.
    OPTIONAL_LIST(StageTemplateContainer, goPath, backPath)
}

void StageTemplateContainer::Initialize() {
    if (goPath) goPath->Initialize();
    if (backPath) backPath->Initialize();
}

void StageTemplateContainer::DeInitialize() {
    if (goPath) goPath->DeInitialize();
    if (backPath) backPath->DeInitialize();
}

void MapContainer::describe(engine::Fields<MapContainer>& f) {
    FIELD_LIST(MapContainer, _unitWidth, _boundMap, _chefHighOffset, _guestHighOffset, _receiveOrderPoints,
               _processOrderPoints, _tipPoints, _guestMoveStartPoints, _guestMoveEndPoints, _zombieOnMapPaths,
               _staffTravelPaths, _throwToEnemyPoints, _throwers)
    OPTIONAL_LIST(MapContainer, _centerViewPoint)
}

void StageContainer::describe(engine::Fields<StageContainer>& f) {
    // The base keeps its fields private, so the lists below cannot name them.
    f.base<MapContainer>();
    FIELD_LIST(StageContainer, _worldId, _stageId, _waiterHighOffset, _cantMainProduceAll, _cantMainOrder,
               _foodsMainCanProduce, _foodsMainCantProduce, _cantWaiterProduceAll, _cantWaiterOrder,
               _foodsWaiterCanProduce, _foodsWaiterCantProduce, _isHaveRider, _riderPrefabName, _riderUpgradeIds,
               _requiredRiderBothUpgrades)
    OPTIONAL_LIST(StageContainer, _stageTemplateContainer, _mainStageTarget)
    FIELD_LIST(StageContainer, _stalls, _carWaitingPoints, _waitingReceiveOrderPoints, _receiveFoodPoints,
               _staffSpawnPoints, _triggeredByUpgrades, _mainSpawnPoint, _pathCreators, _dummyPaths, _containerGuests)
}

void StageContainer::Initialize() {
    // The search replaces whatever the field list put here. Where it finds nothing, DeInitialize
    // has nothing to do either.
    _stageTemplateContainer = object().findBelow<StageTemplateContainer>();
    if (_stageTemplateContainer) _stageTemplateContainer->Initialize();
}

void StageContainer::DeInitialize() {
    if (_stageTemplateContainer) _stageTemplateContainer->DeInitialize();
}

// A stage without a target answers false, as MapContainer does by default.
bool StageContainer::HasStandingTarget() const { return _mainStageTarget && _mainStageTarget->CanAttack(); }

// The values fill WorkerRole by position. Two are flags and two are food lists, so swapping either
// pair would still compile and quietly change what the worker may do.
WorkerRole StageContainer::MainRole() const {
    return {CanMainProduceAll(), CanMainOrder(), FoodsMainCanServe(), FoodsMainCantServe()};
}

WorkerRole StageContainer::WaiterRole() const {
    return {CanWaiterProduceAll(), CanWaiterOrder(), FoodsWaiterCanServe(), FoodsWaiterCantServe()};
}

}  // namespace Runtime
