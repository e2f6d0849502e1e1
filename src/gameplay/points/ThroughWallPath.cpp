#include "gameplay/points/ThroughWallPath.h"

#include "core/util/FieldLists.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Pet.h"

namespace Runtime {

COMPONENT(ThroughWallPath);
COMPONENT(StartThroughWallPoint);
COMPONENT(EndThroughWallPoint);

void ThroughWallPath::describe(engine::Fields<ThroughWallPath>& f) {
    FIELD_LIST(ThroughWallPath, isBackPath, path, startPoint, endPoint)
}

bool ThroughWallPoint::ProcessWhenReach(Pet& pet) {
    reachAction(pet);
    return true;
}

void ThroughWallPath::Initialize() {}
void ThroughWallPath::DeInitialize() {}

}  // namespace Runtime
