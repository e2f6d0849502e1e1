#include "gameplay/points/WaitingPoints.h"

#include "core/util/FieldLists.h"
#include "gameplay/actors/CarGuest.h"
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
void WaitingReceiveOrderPoint::SetSelected(engine::Object&) { _isSelected = true; }
void CarWaitingPoint::SetSelected(engine::Object&) { _isSelected = true; }
void WaitingReceiveOrderPoint::Trigger(bool) {}
void CarWaitingPoint::Trigger(bool) {}
void WaitingReceiveOrderPoint::ProcessWhenReach(BaseCharacter&) {}
void CarWaitingPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
