/*
 * Runs one place in an order line: whether it is free, who holds it and what follows when the
 * guest arrives. A guest is bound by SetSelected and released by Clean, while Trigger switches the
 * point on; both can announce a free point under AvailablePointScope. Arrivals are announced under
 * GetToPointScope, for a single guest or a whole group. Points in an event offer also listen for
 * their stall's level.
 */
#include "gameplay/points/ReceiveOrderPoint.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/OrderMessages.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/stalls/StallMachine.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(ReceiveOrderPoint);

void ReceiveOrderPoint::describe(engine::Fields<ReceiveOrderPoint>& f) {
    FIELD_LIST(ReceiveOrderPoint, id, rowId, notReleaseGuest, shouldNotCausePreviousMove, selfServeSpecificFood,
               _isUsedContainerGuest, _isUsedInEventOffer, _startStall, _isUsedGroupGuest)
    OPTIONAL_LIST(ReceiveOrderPoint, stallMachine, _stall, _triggeredByUpgrade, _startPoint, _endPoint, _containerGuest,
                  _startGroupGuestPoint, _endGroupGuestPoint, _groupGuest, _goGroupGuestPath, _backGroupGuestPath)
}

bool IsPointUnlocked(const engine::Object& point, const Ref<TriggeredByUpgrade>& triggeredByUpgrade) {
    // Without an upgrade, being active is enough.
    return point.active() && (!triggeredByUpgrade || triggeredByUpgrade->IsAvailable());
}

Task<> ReceiveOrderPoint::Initialize() {
    _isSelected = false;
    _selectedGuest = nullptr;
    if (_isUsedGroupGuest)
        _groupGuest->Initialize(_goGroupGuestPath, _backGroupGuestPath, _startGroupGuestPoint, _endGroupGuestPoint,
                                this);
    // Dropping old subscriptions first keeps a second Initialize from reacting twice to one
    // message.
    _subscriptions.dispose();
    if (_isUsedInEventOffer && _stall)  // its first guest comes when the stall opens
        _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(
            EventOfferScope{}, [this](const UpdatedStallLevelMessage& message) {
                // Only level 1 of this point's own stall counts; later levels don't call a guest
                // again.
                if (message.Level == 1 && message.StallId == _stall->StallId() && IsAvailable()) Trigger(true);
            });
    return {};
}

void ReceiveOrderPoint::DeInitialize() {
    if (_isUsedGroupGuest) _groupGuest->DeInitialize();
    _subscriptions.dispose();
}

bool ReceiveOrderPoint::IsAvailable() const {
    // The order of the checks matters: a locked point is never available, and event offer use
    // outranks group use, which outranks container use. Group and container points ignore
    // _isSelected and are free when their travel state is None. Example: an event offer point with
    // _startStall set and nobody selected is available though its stall is locked.
    if (!IsPointUnlocked(object(), _triggeredByUpgrade)) return false;
    if (_isUsedInEventOffer) return !_isSelected && (_startStall || (_stall && _stall->IsUnlocked()));
    if (_isUsedGroupGuest) return _groupGuest->State() == GroupGuestTravelState::None;
    if (_isUsedContainerGuest) return _containerGuest->CurrentState() == GroupGuestTravelState::None;
    return !_isSelected && (!selfServeSpecificFood || stallMachine->IsAvailable());
}

void ReceiveOrderPoint::SetSelected(engine::Object& selectedObj) {
    // Taken even if the object has no Guest; arrivals are then ignored, as _selectedGuest is null.
    _isSelected = true;
    _selectedGuest = selectedObj.get<Guest>();
    if (_selectedGuest) _selectedGuest->SetOrderPosition(id, rowId);
}

void ReceiveOrderPoint::Clean(bool fireMessage) {
    // The point is freed before the message goes out, so a listener that checks IsAvailable
    // doesn't see the old guest.
    _isSelected = false;
    _selectedGuest = nullptr;
    if (fireMessage) WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{this});
}

void ReceiveOrderPoint::Trigger(bool fireEvent) {
    // Must come before the message, because IsAvailable rejects an inactive point.
    object().setActive(true);
    if (fireEvent) WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{this});
}

void ReceiveOrderPoint::ProcessWhenReach(BaseCharacter&) {
    // Works on the guest bound to the point, not on the character passed in.
    const Ref<Guest> guest = _selectedGuest;
    if (!guest) return;
    switch (guest->CurrentState()) {
        case GuestStateType::WalkToOrder:
            // A self-serving guest skips IdleForOrder, but its arrival is still announced.
            if (!selfServeSpecificFood) run(guest->ChangeToState(GuestStateType::IdleForOrder));
            WorldMessenger::Publish(GetToPointScope{}, GuestGetToOrderWaitingPoint{this, {guest}});
            break;
        // Moving up within the line only restores the matching idle state; no second arrival is
        // announced.
        case GuestStateType::WalkForwardWhenIdleForOrder:
            run(guest->ChangeToState(GuestStateType::IdleForOrder));
            break;
        case GuestStateType::WalkForwardWhenIdleForReceiveFood:
            run(guest->ChangeToState(GuestStateType::IdleForReceiveFood));
            break;
        default:
            break;
    }
}

void ReceiveOrderPoint::ProcessWhenGroupGuestReach(Runtime::GroupGuest& group) {
    if (selfServeSpecificFood) return;
    const std::vector<Ref<Guest>> guests = group.Guests();
    // Each guest is told to idle before the single message that carries the entire group.
    for (const Ref<Guest>& guest : guests) run(guest->ChangeToState(GuestStateType::IdleForOrder));
    WorldMessenger::Publish(GetToPointScope{}, GuestGetToOrderWaitingPoint{this, guests});
}

}  // namespace Runtime
