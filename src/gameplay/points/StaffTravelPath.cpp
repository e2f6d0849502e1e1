#include "gameplay/points/StaffTravelPath.h"

#include "core/util/FieldLists.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/Pet.h"

namespace Runtime {

COMPONENT(StaffTravelPath);
COMPONENT(StaffTravelStartPoint);
COMPONENT(StaffTravelEndPoint);

void StaffTravelPath::describe(engine::Fields<StaffTravelPath>& f) {
    FIELD_LIST(StaffTravelPath, isBackPath, endHightOffset, pathIndex, oppositePathIndex, servedStallIds,
               travelToolPrefab, petTravelToolPrefab, path, startPoint, endPoint)
}

void StaffTravelStartPoint::ProcessWhenReach(BaseCharacter& character) {
    if (auto* worker = dynamic_cast<Character*>(&character); worker && reachAction) reachAction(*worker);
}

bool StaffTravelStartPoint::ProcessWhenReach(Pet& pet) {
    if (petReachAction) petReachAction(pet);
    return true;
}

void StaffTravelPath::Initialize() {}
void StaffTravelPath::DeInitialize() {}

}  // namespace Runtime
