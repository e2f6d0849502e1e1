#include "gameplay/points/TipPoint.h"

#include "core/util/FieldLists.h"
#include "engine/graphics/Text.h"
#include "engine/physics/BoxCollider.h"

namespace Runtime {

COMPONENT(TipPoint);

void TipPoint::describe(engine::Fields<TipPoint>& f) { FIELD_LIST(TipPoint, id, _visual, _ui, _text, _collider) }

void TipPoint::ResetTip() {}
void TipPoint::Click() {}

}  // namespace Runtime
