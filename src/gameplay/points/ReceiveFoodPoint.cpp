#include "gameplay/points/ReceiveFoodPoint.h"

#include "core/util/FieldLists.h"
#include "gameplay/actors/Food.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

COMPONENT(ReceiveFoodPoint);

void ReceiveFoodPoint::describe(engine::Fields<ReceiveFoodPoint>& f) { FIELD_LIST(ReceiveFoodPoint, _placeFood) }

void ReceiveFoodPoint::Initialize() {}
void ReceiveFoodPoint::SetSelected(engine::Object&) {}
void ReceiveFoodPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
