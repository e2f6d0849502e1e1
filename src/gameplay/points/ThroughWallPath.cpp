/*
 * Sends pets through a wall between a start and an end point. The start point's action marks which
 * area the pet is in, aims it at the end point and swaps its walking state for the matching
 * GoThroughWall state. The end point's action reads that state to resume the errand or follow the
 * main character.
 */
#include "gameplay/points/ThroughWallPath.h"

#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/pets/Pet.h"

namespace Runtime {

COMPONENT(ThroughWallPath);
COMPONENT(StartThroughWallPoint);
COMPONENT(EndThroughWallPoint);

void ThroughWallPath::describe(engine::Fields<ThroughWallPath>& f) {
    FIELD_LIST(ThroughWallPath, isBackPath, path, startPoint, endPoint)
}

bool ThroughWallPoint::ProcessWhenReach(Pet& pet) {
    if (reachAction) reachAction(pet);
    return true;
}

void ThroughWallPath::Initialize() {
    startPoint->Initialize([this](Pet& pet) { ReachStart(pet); });
    endPoint->Initialize([](Pet& pet) { ReachEnd(pet); });
}

void ThroughWallPath::DeInitialize() {
    // Without an action, ProcessWhenReach does nothing but still returns true.
    startPoint->Initialize(nullptr);
    endPoint->Initialize(nullptr);
}

void ThroughWallPath::ReachStart(Pet& pet) {
    // Set whatever the pet's state is: true on the way in, false on a back path.
    pet.SetInServingArea(!isBackPath);
    const auto fly = [&](PetStateType state) {
        pet.SetTarget(endPoint);
        run(pet.ChangeToState(state));
    };
    if (pet.CurrentState() == PetStateType::WalkToBringFood) fly(PetStateType::GoThroughWallToBringFood);
    if (pet.CurrentState() == PetStateType::WalkToCollectTip) fly(PetStateType::GoThroughWallToCollectTip);
    if (pet.CurrentState() == PetStateType::WalkToMain) fly(PetStateType::GoThroughWallToMain);
}

void ThroughWallPath::ReachEnd(Pet& pet) {
    // A tip may be gone by now, so that errand searches again and falls back to the main character
    // if the search fails.
    if (pet.CurrentState() == PetStateType::GoThroughWallToBringFood) {
        pet.SetTarget(pet.HoldingTarget());
        run(pet.ChangeToState(PetStateType::WalkToBringFood));
    } else if (pet.CurrentState() == PetStateType::GoThroughWallToMain ||
               (pet.CurrentState() == PetStateType::GoThroughWallToCollectTip && !pet.SearchAndGoToTipPoint())) {
        pet.UpdateStateByMainState(true);
    }
}

}  // namespace Runtime
