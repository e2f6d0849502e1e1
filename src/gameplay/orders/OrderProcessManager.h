#pragma once
#include <map>
#include <vector>

#include "core/messages/OrderMessages.h"
#include "engine/base/List.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

class BaseCharacter;
class CarWaitingPoint;
class EventOfferStall;
class GameplayManager;
class GuestOrder;
class ITarget;
class Stall;
class StallMachine;
class ThrowToEnemyPoint;
class TipPoint;

/// The order loop of a stage: guests order, workers take the orders, cook and serve, guests pay and leave. Everything
/// here answers messages of points, machines and workers, inside the call that publishes them.
class OrderProcessManager : public engine::Component {
public:
    engine::Task<> Initialize(GameplayManager& gameplayManager);
    void DeInitialize();
    void SetStageData(std::vector<engine::Ref<Stall>> stalls);
    void SetStageData(const std::vector<engine::Ref<EventOfferStall>>& stalls);
    void ResetStageData() { _isFirstOrderProcessed = false; }

    bool IsFirstOrderProcessed() const { return _isFirstOrderProcessed; }
    void SetGenerateTipForTutorial(bool value) { _generateTipForTut = value; }  ///< the next tip is certain

    // Taking orders and cooking: OrderGeneration.cpp
    void AdjustPendingFoods(int stallId, int delta);
    int GetRandomStallToOrder(bool isEventOffer);
    engine::List<engine::Ref<GuestOrder>> GenerateGuestOrders(engine::Ref<Guest> guest,
                                                              engine::Ref<ReceiveOrderPoint> orderPoint);
    void FinishedProcessOrderAsync(engine::Ref<Guest> guest, engine::Ref<ReceiveOrderPoint> point);
    void ProduceGuestOrders();

    // Serving and paying: OrderFulfilment.cpp
    void ReceiveGold(const engine::BigInt& goldValue, const engine::vec3& receivePosition, bool isTip);
    void CalculateAndGenerateTipPoint(const engine::Ref<TipPoint>& tipPoint);

    // Fighting with what was bought: FoodAttacks.cpp
    engine::Task<> SetCharacterTargetsForGuest(engine::Ref<Guest> guest, engine::Ref<ThrowToEnemyPoint> point);

    // Who goes where next: WorkerDispatch.cpp
    engine::Task<> UpdateStaffStateAfterTask(engine::Ref<Character> staff, bool shouldNotFindPlace);
    engine::Task<> ProcessStaffToGuestOrder(engine::Ref<Guest> guest, engine::Ref<Character> canOrderStaff);

    FIELDS(OrderProcessManager)

private:
    static constexpr int MAX_ORDER = 4;
    static constexpr int MIN_ORDER = 2;

    // Taking orders and cooking
    void OnGuestAtOrderPoint(const GuestGetToOrderWaitingPoint& message);
    void OnMachineFree(const AvailableStallMachinePointMessage& message);
    int NumberOfPicks(const Guest& guest) const;
    int NumberOfItems(const Stall& stall, bool greedy) const;
    /// To a machine or a stall of the event, by way of the rides that lead there.
    void SendToFetch(Character& worker, const engine::Ref<ITarget>& place, int stallId);

    // Serving and paying
    engine::Task<> OnOrderCompleted(CompletedOrderMessage message);
    engine::Task<> FinishGuest(engine::Ref<Guest> guest, engine::Ref<ReceiveOrderPoint> point,
                               engine::Ref<GuestProducedOrder> item);
    void FreePlace(const engine::Ref<Guest>& guest, const engine::Ref<ReceiveOrderPoint>& point);
    engine::Task<> LeaveWithFood(engine::Ref<Guest> guest, engine::Ref<ReceiveOrderPoint> point,
                                 engine::Ref<GuestProducedOrder> item);
    engine::Task<engine::Ref<Guest>> ChangeModel(engine::Ref<Guest> guest);
    /// Answers false when there is nothing to attack with what it bought: FoodAttacks.cpp
    engine::Task<bool> GoAttacking(engine::Ref<Guest> guest, engine::Ref<GuestProducedOrder> item);
    engine::Task<engine::vec3> ReleaseServer(CompletedOrderMessage message);
    engine::Task<> SpawnCoinReceive(engine::vec3 position, engine::BigInt amount);
    void PlaceBelowOthers(const engine::Ref<engine::Object>& payment, engine::vec3 position);
    engine::Task<> SpawnEffect(std::string address, engine::vec3 position, float delay);

    // Who goes where next
    void ServeGuestOrderInEventOffer();
    void OnCarAtWaitingPoint(const CarGetToWaitingPoint& message);
    void OnCarAtFoodPoint(const CarGetToReceiveFoodPoint& message);
    void OnCarPlaceFree(const AvailableCarWaitingPointMessage& message);
    void OnQueuePlaceFree(const AvailableWaitingReceiveOrderPointMessage& message);
    void OnOrderPointFree(const AvailableReceiveOrderPointMessage& message);
    void MoveCar(const engine::Ref<CarGuest>& car, const engine::Ref<CarWaitingPoint>& place);
    void StepForward(const engine::Ref<ReceiveOrderPoint>& from, const engine::Ref<ReceiveOrderPoint>& to);

    engine::Ref<GameplayManager> _stage;
    bool _isFirstOrderProcessed = false;
    bool _isFirstOrderCompleted = false;
    bool _generateTipForTut = false;
    std::vector<engine::Ref<Stall>> _stalls;
    std::map<int, int> _foodsDictionary;                 ///< guests who wait for food of each stall
    std::vector<engine::Ref<engine::Object>> _payments;  ///< that rise above the counters
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
