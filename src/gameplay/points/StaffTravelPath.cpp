/*
 * Lets workers and pets ride a path from a start point to an end point, then sends them on.
 * Reaching the start point sets off StaffReachStart or PetReachStart, which note the path in the
 * actor's passed indices, rent a travel tool and hand it the rider. The tool later reports to the
 * end point, which frees the rider, has StaffReachEnd or PetReachEnd pick its next target, and
 * returns the tool to the pool. WayBack and NextRideToStall read the passed indices to see which
 * branches an actor is in. Initialize has to come first, or the points have no actions.
 */
#include "gameplay/points/StaffTravelPath.h"

#include <algorithm>

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/TravelTools.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

/// The state in which an actor rides, and the one in which it goes on from the end.
template <class State>
struct Ride {
    // A pair is read both ways: the start of a ride looks it up by walking, the end by riding.
    State walking, riding;
};

using enum CharacterStateType;
constexpr Ride<CharacterStateType> WorkerRides[] = {{WalkToProduceFood, IdleGoProduceFoodOnTravel},
                                                    {WalkToPlaceFood, IdleGoPlaceFoodOnTravel},
                                                    {WalkToServeFood, IdleGoServeFoodOnTravel},
                                                    {WalkToProcessOrder, IdleGoProcessOrderOnTravel},
                                                    {WalkToReceiveFoodAtStall, IdleGoReceiveFoodOnStallOnTravel}};
// The FlyToMain pair serves the start of a ride; PetReachEnd handles that state before it searches
// the table.
constexpr Ride<PetStateType> PetRides[] = {{PetStateType::WalkToMain, PetStateType::FlyToMain},
                                           {PetStateType::WalkToCollectTip, PetStateType::FlyToCollectTip},
                                           {PetStateType::WalkToBringFood, PetStateType::FlyToBringFood}};

/// None for an actor that does something else.
template <size_t Count, class State>
const Ride<State>* FindRide(const Ride<State> (&rides)[Count], State Ride<State>::* member, State state) {
    // The member pointer serves as the projection, so one search covers both columns.
    const auto ride = std::ranges::find(rides, state, member);
    return ride == std::end(rides) ? nullptr : ride;
}

}  // namespace

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(StaffTravelPath);
COMPONENT(StaffTravelStartPoint);
COMPONENT(StaffTravelEndPoint);

void StaffTravelPath::describe(engine::Fields<StaffTravelPath>& f) {
    // lifeTimeTokenSource is not listed, since Initialize makes it at run time.
    FIELD_LIST(StaffTravelPath, isBackPath, endHightOffset, pathIndex, oppositePathIndex, servedStallIds,
               travelToolPrefab, petTravelToolPrefab, path, startPoint, endPoint)
}

void StaffTravelStartPoint::Initalize(std::function<void(Character&)> reach, std::function<void(Pet&)> petReach) {
    reachAction = std::move(reach);
    petReachAction = std::move(petReach);
}

void StaffTravelStartPoint::ProcessWhenReach(BaseCharacter& character) {
    // A character that is no Character is ignored here, as is an arrival before Initalize has set
    // the action.
    if (auto* worker = dynamic_cast<Character*>(&character); worker && reachAction) reachAction(*worker);
}

bool StaffTravelStartPoint::ProcessWhenReach(Pet& pet) {
    if (petReachAction) petReachAction(pet);
    return true;
}

void StaffTravelEndPoint::Initialize(std::function<void(Character&)> reach, std::function<void(Pet&)> petReach) {
    reachAction = std::move(reach);
    petReachAction = std::move(petReach);
}

void StaffTravelEndPoint::ProcessWhenReach(StaffTravelTool& tool) {
    // A Ref of its own keeps hold of the rider apart from the tool, which is given back below.
    const Ref<Character> rider = tool.Traveller();
    // The rider must leave the tool before the tool goes back to the pool, or it would still be a
    // child of the pooled object.
    rider->object().setParent(nullptr);
    if (reachAction) reachAction(*rider);
    Get<PoolManager>().Return(&tool.object());
}

void StaffTravelEndPoint::ProcessWhenReach(PetTravelTool& tool) {
    const Ref<Pet> rider = tool.Traveller();
    rider->object().setParent(nullptr);
    if (petReachAction) petReachAction(*rider);
    Get<PoolManager>().Return(&tool.object());
}

void StaffTravelPath::Initialize() {
    // A fresh source, because the tokens of one that DeInitialize has cancelled would call off
    // later rides.
    lifeTimeTokenSource = {};
    startPoint->Initalize([this](Character& character) { run(StaffReachStart(&character)); },
                          [this](Pet& pet) { run(PetReachStart(&pet)); });
    endPoint->Initialize([this](Character& character) { StaffReachEnd(character); },
                         [this](Pet& pet) { PetReachEnd(pet); });
}

void StaffTravelPath::DeInitialize() { lifeTimeTokenSource.cancel(); }

Ref<ITarget> StaffTravelPath::WayBack(const std::set<int>& passedPathIndices) {
    if (passedPathIndices.empty()) return nullptr;
    // The set is sorted and inner branches have higher indices, so the last element is the
    // innermost branch: {1, 3} asks for the way back from 3.
    const Ref<StaffTravelPath> path = Get<GameplayManager>().GetTravelBackPath(*passedPathIndices.rbegin());
    return path ? Ref<ITarget>(path->StartPoint()) : nullptr;
}

// Goes back one branch at a time. While there is a way back, the place is parked as holding
// target, and StaffReachEnd calls this again with it after the ride. Once no way back is found,
// the worker walks to the place itself.
void StaffTravelPath::SendTo(Character& worker, const Ref<ITarget>& place) {
    const Ref<ITarget> wayBack = WayBack(worker.PassedTravelPathIndeces());
    if (wayBack) worker.SetHoldingTarget(place);
    worker.SetTarget(wayBack ? wayBack : place);
}

// Keeps the set equal to the branches an actor is in: a go path adds its own index, a back path
// removes that of the go path it undoes. With {1, 3}, a back path whose opposite is 3 leaves {1}.
void StaffTravelPath::Pass(std::set<int>& passedPathIndices) const {
    if (isBackPath)
        passedPathIndices.erase(oppositePathIndex);
    else
        passedPathIndices.insert(pathIndex);
}

Task<> StaffTravelPath::StaffReachStart(Ref<Character> character) {
    const engine::Token token = lifeTimeTokenSource.token();
    // Noted before the wait for the tool, so that route decisions made meanwhile already count
    // this path.
    Pass(character->PassedTravelPathIndeces());
    const Ref<Object> tool = co_await Get<PoolManager>().Rent(travelToolPrefab, true, token);
    // The state is read after the wait, so the walk under way by then picks the riding state. The
    // change is started before the tool's Initialize, which may set an animation of its own.
    if (const auto* ride = FindRide(WorkerRides, &Ride<CharacterStateType>::walking, character->CurrentState()))
        run(character->ChangeToState(ride->riding));
    tool->get<StaffTravelTool>()->Initialize(character, path, *startPoint, endPoint);
}

void StaffTravelPath::StaffReachEnd(Character& character) {
    character.highOffset = endHightOffset;
    const auto* ride = FindRide(WorkerRides, &Ride<CharacterStateType>::riding, character.CurrentState());
    if (!ride) return;
    // These two walks lead to the stall of the order and may need further rides; the others lead
    // back to the counter.
    if (ride->walking == WalkToProduceFood || ride->walking == WalkToReceiveFoodAtStall)
        return ProcessToReachStall(character, character.GuestOrder()->stallId, ride->walking);
    // Passes a Ref of its own, because SendTo may set the holding target while it still uses its
    // argument.
    SendTo(character, Ref<ITarget>(character.HoldingTarget()));
    run(character.ChangeToState(ride->walking));
}

void StaffTravelPath::ProcessToReachStall(Character& character, int stallId, CharacterStateType stateType) {
    const Ref<ITarget> ride = NextRideToStall(character, stallId);
    // The holding target has to be the place at the stall already, since it is the goal once no
    // ride is left.
    character.SetTarget(ride ? ride : character.HoldingTarget());
    run(character.ChangeToState(stateType));
}

// First leaves branches that don't lead to the stall, then enters the missing ones from the
// outside in. With passed {1, 2} and paths 1 and 3 to the stall, it gives the way back from 2;
// with {1} left, it gives the start of 3; with {1, 3} it gives none and the worker walks.
Ref<ITarget> StaffTravelPath::NextRideToStall(Character& character, int stallId) {
    const std::set<int>& passed = character.PassedTravelPathIndeces();
    const auto paths = Get<GameplayManager>().TryGetStaffTravelPathsToReachTheStall(stallId);
    std::set<int> leading, elsewhere;
    for (const Ref<StaffTravelPath>& way : paths) leading.insert(way->PathIndex());
    // set_difference needs sorted input, which both sets provide.
    std::ranges::set_difference(passed, leading, std::inserter(elsewhere, elsewhere.end()));
    if (!elsewhere.empty()) return WayBack(elsewhere);

    Ref<StaffTravelPath> next;
    for (const Ref<StaffTravelPath>& way : paths)
        if (!passed.contains(way->PathIndex()) && (!next || way->PathIndex() < next->PathIndex())) next = way;
    return next ? Ref<ITarget>(next->StartPoint()) : nullptr;
}

Task<> StaffTravelPath::PetReachStart(Ref<Pet> pet) {
    // A pet doesn't ride ahead of the main character.
    const std::set<int>& passedByMain = pet->Main()->PassedTravelPathIndeces();
    // The main character is still on this side if it has not entered the branch, or, on a back
    // path, not left it. For go path 2 and a main character with {1}, the pet waits; with {1, 2}
    // it rides.
    const bool mainIsHere = isBackPath ? passedByMain.contains(oppositePathIndex) : !passedByMain.contains(pathIndex);
    // Holds back a pet that is following; one that fetches tips or brings food rides regardless.
    // Leaving before Pass keeps the pet's indices as they were.
    if (pet->CurrentState() == PetStateType::WalkToMain && mainIsHere) {
        run(pet->ChangeToState(PetStateType::IdleWaitingForMain));
        co_return;
    }
    const engine::Token token = lifeTimeTokenSource.token();
    Pass(pet->PassedTravelPathIndeces());
    // Before the wait for the tool: a pet that only follows would be called off meanwhile, and ride in a walk.
    if (const auto* ride = FindRide(PetRides, &Ride<PetStateType>::walking, pet->CurrentState()))
        run(pet->ChangeToState(ride->riding));
    const Ref<Object> tool = co_await Get<PoolManager>().Rent(petTravelToolPrefab, true, token);
    tool->get<PetTravelTool>()->Initialize(pet, path, *startPoint, endPoint);
}

void StaffTravelPath::PetReachEnd(Pet& pet) {
    // A follower takes its next state from what the main character is doing now, not from the
    // table.
    if (pet.CurrentState() == PetStateType::FlyToMain) return pet.UpdateStateByMainState(true);
    const auto* ride = FindRide(PetRides, &Ride<PetStateType>::riding, pet.CurrentState());
    if (!ride) return;
    // The target is set before the walking state starts, so that the walk has its goal.
    pet.SetFinalTarget(pet.HoldingTarget());
    run(pet.ChangeToState(ride->walking));
}

}  // namespace Runtime
