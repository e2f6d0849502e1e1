#include "gameplay/stalls/StallMachine.h"

#include "core/util/FieldLists.h"
#include "data/documents/PlayerWorldData.h"
#include "gameplay/actors/BaseCharacter.h"

namespace Runtime {

COMPONENT(StallMachine);

void StallMachine::describe(engine::Fields<StallMachine>& f) {
    FIELD_LIST(StallMachine, _smallScale, _usePresetMachine, _genBoxFromMachinePosition, _machineContainer)
    OPTIONAL_LIST(StallMachine, _visualBlockContainer)
}

void StallMachine::onEnable() { _produceTransform = object().find("receive-product-position"); }
engine::Object& StallMachine::Transform() const { return *_produceTransform; }
void StallMachine::ProcessWhenReach(BaseCharacter&) {}
void StallMachine::SetSelected(engine::Object&) { _isSelected = true; }
void StallMachine::ProccessWhenFinished(BaseCharacter&) {}
float StallMachine::GetProcessTime(BaseCharacter&) { return 0; }

}  // namespace Runtime
