/*
 * Keeps track of food from the moment a cook sets out with it until a server takes it away.
 * SetSelected records a cook's order as unclaimed or moves a wanted one to the claimed list, and
 * ProcessWhenReach then places the food or hands it over. A separate list holds what has
 * physically arrived, and ShowFoodAsync displays the front of that list. An order is thus in one
 * of the first two lists and, once placed, in the third as well.
 */
#include "gameplay/points/ReceiveFoodPoint.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/OrderMessages.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/Food.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

COMPONENT(ReceiveFoodPoint);

void ReceiveFoodPoint::describe(engine::Fields<ReceiveFoodPoint>& f) { FIELD_LIST(ReceiveFoodPoint, _placeFood) }

void ReceiveFoodPoint::Initialize() {
    _remainProducedOrders.clear();
    _selectedToServeProducedOrders.clear();
    _hasProducedVisual.clear();
    // With the lists empty, this only puts a food still on display back into the pool.
    run(ShowFoodAsync());
}

int ReceiveFoodPoint::FoodPlaceNumber() const {
    return int(_remainProducedOrders.size() + _selectedToServeProducedOrders.size());
}

FoodType ReceiveFoodPoint::FoodTypeHold() const {
    // Unclaimed food decides first, then claimed food; an empty shelf gives None.
    if (!_remainProducedOrders.empty()) return _remainProducedOrders.front()->guestOrder->type;
    if (!_selectedToServeProducedOrders.empty()) return _selectedToServeProducedOrders.front()->guestOrder->type;
    return FoodType::None;
}

ReceiveFoodPoint::Orders::const_iterator ReceiveFoodPoint::FirstWanted() const {
    return std::find_if(_remainProducedOrders.begin(), _remainProducedOrders.end(),
                        [](const auto& order) { return order->guestOrder->guest->WaitingForServeFood(); });
}

bool ReceiveFoodPoint::CanSelectedToServeFood() const {
    // Serving may start only when all the food counted for this shelf has arrived. With two orders
    // recorded and one placed, 1 >= 2 fails, even if a guest waits for the placed one.
    return int(_hasProducedVisual.size()) >= FoodPlaceNumber() && FirstWanted() != _remainProducedOrders.end();
}

void ReceiveFoodPoint::SetSelected(engine::Object& selectedObj) {
    const Ref<Character> worker = selectedObj.get<Character>();
    if (!worker) return;
    if (worker->ProducedOrder()) {  // a cook who brings food
        _remainProducedOrders.push_back(worker->ProducedOrder());
    } else if (const auto wanted = FirstWanted(); wanted != _remainProducedOrders.end()) {
        // Copy before erasing, as the erase invalidates the iterator.
        _selectedToServeProducedOrders.push_back(*wanted);
        _remainProducedOrders.erase(wanted);
    }
}

void ReceiveFoodPoint::ProcessWhenReach(BaseCharacter& character) {
    auto* worker = dynamic_cast<Character*>(&character);
    if (!worker) return;
    if (worker->CurrentState() == CharacterStateType::WalkToPlaceFood) {
        // The order is passed to the shelf before Clean resets the worker.
        PlaceFoodAsync(worker->ProducedOrder());
        worker->Clean();
        WorldMessenger::Publish(FinishedProcessScope{}, CompletePlaceFoodMessage{worker});
    } else if (worker->CurrentState() == CharacterStateType::WalkToReceiveFood) {
        HandOver(*worker);
    }
}

void ReceiveFoodPoint::HandOver(Character& worker) {
    // A worker who finds no claim left goes idle instead of walking on empty-handed.
    if (_selectedToServeProducedOrders.empty()) {
        run(worker.ChangeToState(CharacterStateType::Idle));
        return;
    }
    // Claims aren't tied to a worker: whoever arrives first takes the oldest one.
    const Ref<GuestProducedOrder> order = _selectedToServeProducedOrders.front();
    _selectedToServeProducedOrders.pop_front();
    const int line = order->guestOrder->guest->ReceiveOrderId();
    if (const Ref<ProcessOrderPoint> counter = Get<GameplayManager>().TryGetProcessPoint(line, false)) {
        // Order and target are set before the state change, since the walk needs both.
        worker.SetGuestProduced(order->guestOrder, order->price, order->perfect, order->divine);
        worker.SetTarget(counter);
        run(worker.ChangeToState(CharacterStateType::WalkToServeFood));
    }
    CleanTheFood(order);
}

void ReceiveFoodPoint::PlaceFoodAsync(Ref<GuestProducedOrder> order) {
    _hasProducedVisual.push_back(std::move(order));
    run(ShowFoodAsync());
}

void ReceiveFoodPoint::CleanTheFood(const Ref<GuestProducedOrder>& order) {
    const auto found = std::find(_hasProducedVisual.begin(), _hasProducedVisual.end(), order);
    if (found != _hasProducedVisual.end()) _hasProducedVisual.erase(found);
    run(ShowFoodAsync());
}

engine::Task<> ReceiveFoodPoint::ShowFoodAsync() {
    // Numbers each call, so that a slow rent can notice it is outdated. If call 1 is still waiting
    // when call 2 raises _show to 2, call 1 returns its food to the pool. Counting before the
    // empty check also cancels a pending display when the shelf has just been emptied.
    const int show = ++_show;
    if (_currentFood) Get<PoolManager>().Return(&_currentFood->object());
    _currentFood = nullptr;
    if (_hasProducedVisual.empty()) co_return;
    const Ref<GuestProducedOrder> order = _hasProducedVisual.front();
    const Ref<engine::Object> food =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetFood(order->guestOrder->type), true, destroyToken());
    if (show != _show) {  // another food is shown by now
        Get<PoolManager>().Return(food);
        co_return;
    }
    _currentFood = Food::Place(*food, *_placeFood, *order);
}

}  // namespace Runtime
