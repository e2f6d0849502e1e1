/*
 * Manages the places where guests and cars queue. SetSelected takes a place for a guest and tells
 * the guest its index, ProcessWhenReach turns the arrival into the matching idle state, and Clean
 * frees the place again. Clean and Trigger publish that a place has become available, so that
 * listeners can fill it.
 */
#include "gameplay/points/WaitingPoints.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"

namespace Runtime {

COMPONENT(WaitingReceiveOrderPoint);
COMPONENT(CarWaitingPoint);

void WaitingReceiveOrderPoint::describe(engine::Fields<WaitingReceiveOrderPoint>& f) {
    FIELD_LIST(WaitingReceiveOrderPoint, index, orderId, rowOrderId, isFinalPoint)
    OPTIONAL_LIST(WaitingReceiveOrderPoint, _triggeredByUpgrade)
}

void CarWaitingPoint::describe(engine::Fields<CarWaitingPoint>& f) {
    FIELD_LIST(CarWaitingPoint, _orderId, _pointIndex, isFinalPoint)
    OPTIONAL_LIST(CarWaitingPoint, _triggeredByUpgrade)
}

bool WaitingReceiveOrderPoint::IsUnlocked() const { return IsPointUnlocked(object(), _triggeredByUpgrade); }
bool CarWaitingPoint::IsUnlocked() const { return IsPointUnlocked(object(), _triggeredByUpgrade); }

void WaitingReceiveOrderPoint::SetSelected(engine::Object& selectedObj) {
    // The place counts as taken even if the object has no Guest; ProcessWhenReach then does
    // nothing.
    _isSelected = true;
    _selectedGuest = selectedObj.get<Guest>();
    if (_selectedGuest) _selectedGuest->SetWaitingOrderPoint(index);
}

void CarWaitingPoint::SetSelected(engine::Object& selectedObj) {
    _isSelected = true;
    _selectedGuest = selectedObj.get<CarGuest>();
    if (_selectedGuest) _selectedGuest->SetWaitingPointIndex(_pointIndex);
}

void WaitingReceiveOrderPoint::Clean() {
    _isSelected = false;
    _selectedGuest = nullptr;
    // Published after both fields are cleared, so a listener that asks IsAvailable no longer finds
    // the place selected.
    WorldMessenger::Publish(AvailablePointScope{}, AvailableWaitingReceiveOrderPointMessage{this});
}

void CarWaitingPoint::Clean() {
    _isSelected = false;
    _selectedGuest = nullptr;
    WorldMessenger::Publish(AvailablePointScope{}, AvailableCarWaitingPointMessage{this});
}

void WaitingReceiveOrderPoint::Trigger(bool fireEvent) {
    // Active before the message goes out. With fireEvent false the place opens silently.
    object().setActive(true);
    if (fireEvent) WorldMessenger::Publish(AvailablePointScope{}, AvailableWaitingReceiveOrderPointMessage{this});
}

void CarWaitingPoint::Trigger(bool fireEvent) {
    object().setActive(true);
    if (fireEvent) WorldMessenger::Publish(AvailablePointScope{}, AvailableCarWaitingPointMessage{this});
}

void WaitingReceiveOrderPoint::ProcessWhenReach(BaseCharacter&) {
    // The arriving character is not looked at: the guest that holds the place counts, and its
    // state must show that it was walking here.
    if (_selectedGuest && _selectedGuest->CurrentState() == GuestStateType::WalkToWaitingOrder)
        run(_selectedGuest->ChangeToState(GuestStateType::IdleInWaitingOrder));
}

void CarWaitingPoint::ProcessWhenReach(BaseCharacter&) {
    // A copy, because a state change or a listener may lead to Clean, which empties _selectedGuest
    // while the car is still needed for the message.
    const engine::Ref<CarGuest> car = _selectedGuest;
    if (!car) return;
    // The car's state, not isFinalPoint, decides whether this arrival is for food or one more step
    // in the lane.
    if (car->CurrentState() == GuestStateType::WalkToReceiveFoodPoint) {
        run(car->ChangeToState(GuestStateType::IdleForReceiveFood));
        WorldMessenger::Publish(GetToPointScope{}, CarGetToReceiveFoodPoint{this, car});
    } else if (car->CurrentState() == GuestStateType::WalkToNextCarWaitingPoint) {
        run(car->ChangeToState(GuestStateType::IdleWaitToMoveCarNextWaitingPoint));
        WorldMessenger::Publish(GetToPointScope{}, CarGetToWaitingPoint{this, car});
    }
}

}  // namespace Runtime
