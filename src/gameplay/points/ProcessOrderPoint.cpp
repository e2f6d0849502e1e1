#include "gameplay/points/ProcessOrderPoint.h"

#include "core/util/FieldLists.h"

namespace Runtime {

COMPONENT(ProcessOrderPoint);
COMPONENT(ProcessOrderVisual);

void ProcessOrderPoint::describe(engine::Fields<ProcessOrderPoint>& f) {
    FIELD_LIST(ProcessOrderPoint, id, _cantProcess, _cantServeFood)
    OPTIONAL_LIST(ProcessOrderPoint, _visual)
}

void ProcessOrderPoint::DeInitialize() {
    if (_visual) _visual->FinishProcess();
}
void ProcessOrderPoint::ProcessWhenReach(BaseCharacter&) {}
bool ProcessOrderPoint::ProcessWhenReach(Pet&) { return false; }
void ProcessOrderPoint::ProccessWhenFinished(BaseCharacter&) {}

}  // namespace Runtime
