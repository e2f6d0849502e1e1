#include "gameplay/points/DummyPath.h"

#include "core/util/FieldLists.h"
#include "engine/paths/CurvePath.h"

namespace Runtime {

COMPONENT(DummyPath);
COMPONENT(DummyEndPoint);

void DummyPath::describe(engine::Fields<DummyPath>& f) {
    FIELD_LIST(DummyPath, _startPoint, _endPoint, _prefabKeys, _pathCreator, _delay, _interval)
}

void DummyPath::Initialize(const DefaultConfigItem&) {}
void DummyPath::Deinitialize() {}
void DummyPath::UpdateTime(float) {}
void DummyEndPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
