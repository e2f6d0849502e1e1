#include "gameplay/points/ReceiveOrderPoint.h"

#include "core/util/FieldLists.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/actors/GuestVehicles.h"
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
    OPTIONAL_LIST(ReceiveOrderPoint, stallMachine, _triggeredByUpgrade, _startPoint, _endPoint, _containerGuest,
                  _startGroupGuestPoint, _endGroupGuestPoint, _groupGuest, _goGroupGuestPath, _backGroupGuestPath)
}

bool IsPointUnlocked(const engine::Object& point, const Ref<TriggeredByUpgrade>& triggeredByUpgrade) {
    return point.active() && (!triggeredByUpgrade || triggeredByUpgrade->IsAvailable());
}

Task<> ReceiveOrderPoint::Initialize() { return {}; }
void ReceiveOrderPoint::DeInitialize() {}
bool ReceiveOrderPoint::IsAvailable() const { return IsPointUnlocked(object(), _triggeredByUpgrade) && !_isSelected; }
void ReceiveOrderPoint::SetSelected(engine::Object&) { _isSelected = true; }
void ReceiveOrderPoint::Trigger(bool) {}
void ReceiveOrderPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
