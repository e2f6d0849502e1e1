/*
 * Holds the data of a stage's map for other code to read: describe exposes the fields to the
 * engine, and the getters hand them out unchanged or, for the worker flags, inverted. MapContainer
 * carries the view settings and the point lists that different kinds of map share, and
 * StageContainer adds worker rules, rider settings, stalls and spawn points. Lists and references
 * are returned as const references into the container, so they must not be kept longer than it
 * lives. TemplateContainer depends on StageContainer::Initialize, which looks that object up.
 */
#pragma once
#include <vector>

#include "core/types/Foods.h"
#include "engine/scene/Object.h"

namespace engine {
// Forward declarations are enough here because the members hold these types through engine::Ref.
// Code that works with the object behind a reference has to include that type's own header.
class BoxCollider;
class CurvePath;
}  // namespace engine

namespace Runtime {

class CarWaitingPoint;
class ContainerGuest;
class DummyPath;
class GuestMoveEndPoint;
class GuestMoveStartPoint;
class MainSpawnPoint;
class MainStageTarget;
class ProcessOrderPoint;
class ReceiveFoodPoint;
class ReceiveOrderPoint;
class StaffSpawnPoint;
class StaffTravelPath;
class Stall;
class ThroughWallPath;
class Thrower;
class ThrowToEnemyPoint;
class TipPoint;
class TriggeredByUpgrade;
class WaitingReceiveOrderPoint;
class ZombieOnMapPath;
// MainRole and WaiterRole return it by value, so whoever calls them needs the full definition,
// while this header does not.
struct WorkerRole;

/// The short cuts of the stage's pets.
class StageTemplateContainer : public engine::Component {
public:
    void Initialize();
    void DeInitialize();
    const engine::Ref<ThroughWallPath>& GoPath() const { return goPath; }
    const engine::Ref<ThroughWallPath>& BackPath() const { return backPath; }

    static void describe(engine::Fields<StageTemplateContainer>& f);

private:
    // Both can be null, and the getters pass the null on, so a caller has to test before following
    // a path.
    engine::Ref<ThroughWallPath> goPath, backPath;
};

/// What the maps of stages and of the event have in common: the view, and the places of the order loop.
class MapContainer : public engine::Component {
public:
    // The elements are references, so copying such a list copies the references and not the
    // objects in the scene.
    template <class T>
    using Parts = std::vector<engine::Ref<T>>;

    // The answer for maps without a target of their own; StageContainer overrides it with the
    // state of its target.
    virtual bool HasStandingTarget() const { return false; }
    float UnitWidth() const { return _unitWidth; }
    const engine::Ref<engine::BoxCollider>& BoundMap() const { return _boundMap; }
    float ChefHighOffset() const { return _chefHighOffset; }
    // Customer here and guest in the field name are the same thing.
    float CustomerHighOffset() const { return _guestHighOffset; }
    const Parts<ReceiveOrderPoint>& ReceiveOrderPoints() const { return _receiveOrderPoints; }
    const Parts<ProcessOrderPoint>& ProcessOrderPoints() const { return _processOrderPoints; }
    const Parts<TipPoint>& TipPoints() const { return _tipPoints; }
    const Parts<GuestMoveStartPoint>& GuestMoveStartPoints() const { return _guestMoveStartPoints; }
    const Parts<GuestMoveEndPoint>& GuestMoveEndPoints() const { return _guestMoveEndPoints; }
    const engine::Ref<engine::Object>& CenterViewPoint() const { return _centerViewPoint; }  ///< none: the spawn point
    const Parts<ZombieOnMapPath>& ZombieOnMapPaths() const { return _zombieOnMapPaths; }
    const Parts<StaffTravelPath>& StaffTravelPaths() const { return _staffTravelPaths; }
    const Parts<ThrowToEnemyPoint>& ThrowToEnemyPoints() const { return _throwToEnemyPoints; }
    const Parts<Thrower>& Throwers() const { return _throwers; }

    static void describe(engine::Fields<MapContainer>& f);

private:
    float _chefHighOffset = 0, _guestHighOffset = 0;
    float _unitWidth = 12;  ///< of the world that the camera shows
    engine::Ref<engine::BoxCollider> _boundMap;
    Parts<ReceiveOrderPoint> _receiveOrderPoints;
    Parts<ProcessOrderPoint> _processOrderPoints;
    Parts<TipPoint> _tipPoints;
    Parts<GuestMoveStartPoint> _guestMoveStartPoints;
    Parts<GuestMoveEndPoint> _guestMoveEndPoints;
    engine::Ref<engine::Object> _centerViewPoint;
    Parts<ZombieOnMapPath> _zombieOnMapPaths;
    Parts<StaffTravelPath> _staffTravelPaths;
    Parts<ThrowToEnemyPoint> _throwToEnemyPoints;
    Parts<Thrower> _throwers;
};

/// The skeleton of a stage: its settings and everything that stands in it. The gameplay manager reads it when it
/// builds the stage.
class StageContainer : public MapContainer {
public:
    // Pairs with DeInitialize, which works on the template container that this call found.
    void Initialize();
    void DeInitialize();

    float WaiterHighOffset() const { return _waiterHighOffset; }
    // Stored as prohibitions, handed out as permissions: _cantMainProduceAll is false by default,
    // so a stage that sets nothing gets true here. The other three flags work the same way, and
    // reading a field as if it were its getter turns the rule around.
    bool CanMainProduceAll() const { return !_cantMainProduceAll; }
    bool CanMainOrder() const { return !_cantMainOrder; }
    bool CanWaiterProduceAll() const { return !_cantWaiterProduceAll; }
    bool CanWaiterOrder() const { return !_cantWaiterOrder; }
    // These four say "serve", and mean "cook".
    const std::vector<FoodType>& FoodsMainCanServe() const { return _foodsMainCanProduce; }
    // The allowed and the forbidden foods are two separate lists, and nothing here compares them.
    // A food named in both is handed out in both, so the reader of the role decides which one
    // wins.
    const std::vector<FoodType>& FoodsMainCantServe() const { return _foodsMainCantProduce; }
    const std::vector<FoodType>& FoodsWaiterCanServe() const { return _foodsWaiterCanProduce; }
    const std::vector<FoodType>& FoodsWaiterCantServe() const { return _foodsWaiterCantProduce; }
    WorkerRole MainRole() const;  ///< of the main character and those like it
    // Has the same shape as MainRole but its own flags and lists, so on one stage the waiter may
    // be barred from something that the main character may do.
    WorkerRole WaiterRole() const;
    // Ask this before the other rider settings: they are returned as they were set, even when it
    // is false.
    bool IsHaveRider() const { return _isHaveRider; }
    const std::string& RiderPrefabName() const { return _riderPrefabName; }
    const std::vector<int>& RiderUpgradeIds() const { return _riderUpgradeIds; }
    bool RiderRequiredBothUpgrade() const { return _requiredRiderBothUpgrades; }
    const engine::Ref<StageTemplateContainer>& TemplateContainer() const { return _stageTemplateContainer; }
    // The type needs its namespace because the getter bears the same name, which hides the class
    // inside this scope. MainSpawnPoint below needs it for the same reason.
    const engine::Ref<Runtime::MainStageTarget>& MainStageTarget() const { return _mainStageTarget; }
    bool HasStandingTarget() const override;
    const Parts<Stall>& Stalls() const { return _stalls; }
    const Parts<CarWaitingPoint>& CarWaitingPoints() const { return _carWaitingPoints; }
    const Parts<WaitingReceiveOrderPoint>& WaitingReceiveOrderPoints() const { return _waitingReceiveOrderPoints; }
    const Parts<ReceiveFoodPoint>& ReceiveFoodPoints() const { return _receiveFoodPoints; }
    const Parts<StaffSpawnPoint>& StaffSpawnPoints() const { return _staffSpawnPoints; }
    const Parts<TriggeredByUpgrade>& TriggeredByUpgrades() const { return _triggeredByUpgrades; }
    // Helper and extra worker are placed beside this point without a null test, so a stage that
    // takes them must have one.
    const engine::Ref<Runtime::MainSpawnPoint>& MainSpawnPoint() const { return _mainSpawnPoint; }
    const Parts<engine::CurvePath>& PathCreators() const { return _pathCreators; }
    const Parts<DummyPath>& DummyPaths() const { return _dummyPaths; }
    const Parts<ContainerGuest>& ContainerGuests() const { return _containerGuests; }

    static void describe(engine::Fields<StageContainer>& f);

private:
    // Listed in describe but without a getter. The loading code takes its ids from the gameplay
    // manager instead.
    int _worldId = 0, _stageId = 0;  ///< for those who draw the stage
    float _waiterHighOffset = 0;
    bool _cantMainProduceAll = false, _cantMainOrder = false;
    std::vector<FoodType> _foodsMainCanProduce, _foodsMainCantProduce;
    bool _cantWaiterProduceAll = false, _cantWaiterOrder = false;
    std::vector<FoodType> _foodsWaiterCanProduce, _foodsWaiterCantProduce;
    bool _isHaveRider = false;
    std::string _riderPrefabName;
    std::vector<int> _riderUpgradeIds;
    bool _requiredRiderBothUpgrades = false;
    // Initialize overwrites it with the result of its search, even if that is null.
    engine::Ref<StageTemplateContainer> _stageTemplateContainer;
    engine::Ref<Runtime::MainStageTarget> _mainStageTarget;
    Parts<Stall> _stalls;
    Parts<CarWaitingPoint> _carWaitingPoints;
    Parts<WaitingReceiveOrderPoint> _waitingReceiveOrderPoints;
    Parts<ReceiveFoodPoint> _receiveFoodPoints;
    Parts<StaffSpawnPoint> _staffSpawnPoints;
    Parts<TriggeredByUpgrade> _triggeredByUpgrades;
    engine::Ref<Runtime::MainSpawnPoint> _mainSpawnPoint;
    Parts<engine::CurvePath> _pathCreators;
    Parts<DummyPath> _dummyPaths;
    Parts<ContainerGuest> _containerGuests;
};

}  // namespace Runtime
