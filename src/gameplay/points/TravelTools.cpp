#include "gameplay/points/TravelTools.h"

#include "core/util/FieldLists.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/Pet.h"
#include "gameplay/points/StaffTravelPath.h"

namespace Runtime {

COMPONENT(StaffTravelTool);
COMPONENT(PetTravelTool);

void StaffTravelTool::describe(engine::Fields<StaffTravelTool>& f) {
    FIELD_LIST(StaffTravelTool, useCharMoveSpeed, moveSpeed, useAnim, animName, visualRotateStraight, visual,
               holdingTransform)
}

void PetTravelTool::describe(engine::Fields<PetTravelTool>& f) {
    FIELD_LIST(PetTravelTool, useCharMoveSpeed, moveSpeed, visual, holdingTransform)
}

void StaffTravelTool::UpdateTime(float) {}
void PetTravelTool::UpdateTime(float) {}
void StaffTravelTool::DeInitialize() {}
void PetTravelTool::DeInitialize() {}

}  // namespace Runtime
