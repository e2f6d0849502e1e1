/*
 * Builds the set of states that moves and animates a pet. Entering a state chooses the animation
 * and prepares the way, updates then move the pet frame by frame, and on arrival the target is
 * told once through ProcessWhenReach. Walking states follow way-points from the MapManager, short
 * cuts follow the curve of a ThroughWallPath, and idle states only play an animation.
 */
#include "gameplay/actors/PetStates.h"

#include "core/Get.h"
#include "core/util/Constants.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/Pet.h"
#include "gameplay/points/ThroughWallPath.h"
#include "gameplay/stage/MapManager.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;
using State = PetBaseState<PetStateType>;
using enum PetStateType;

/// Near enough, or near enough for this step. Long steps, as after a hitch, end where others of the way do.
bool IsThere(float step, float distance, float nearness) {
    // With a nearness of 0.1 and a distance of 0.25, a step of 0.28 counts as there but a step of
    // 0.5 doesn't, so that one still has to be walked.
    return distance <= nearness || (distance <= step && step <= 0.3f);
}

/// Stands, or sits on what carries it.
class PetIdleState final : public State {
public:
    PetIdleState(PetStateType state, Pet& pet, const char* animation) : State(state, pet), _animation(animation) {}

    Task<> EnterState(Token) override {
        character.SetAnimation(_animation, 1);
        return {};
    }

private:
    const char* _animation;
};

/// Walks to its target, turns to what that faces, and reports there once.
class PetWalkState : public State {
public:
    using State::State;

    Task<> EnterState(Token) override {
        isProcessedReach = false;
        const vec3 end = character.Target()->Transform().position();
        Get<MapManager>().FindPathToPosition(character.object().position(), end, [&](const engine::FoundPath& path) {
            // An incomplete path leaves the way-points of the earlier walk in place.
            if (path.state != engine::PathState::Complete) return;
            std::vector<vec3> points = path.points;
            points.push_back(end);
            character.SetMoveTargets(points);
        });
        character.SetAnimation(Anim::WALK, character.moveSpeed);
        return {};
    }

    void UpdateState(float deltaTime) override {
        const Ref<ITarget> target = character.Target();
        if (!target) return;
        const engine::Object& place = target->Transform();
        const float step = character.moveSpeed * deltaTime;
        // Height counts here, unlike in BaseWalkState, so the pet must also come to the target's
        // height.
        if (!IsThere(step, glm::distance(character.object().position(), place.position()), 0.1f))
            return Step(step, deltaTime);

        const float turn = Walking::TurnSpeed * deltaTime;
        const float angle = Walking::AngleBetween(place.forward(), character.Visual().forward());
        if (angle > 5) return Walking::TurnTowards(character.Visual(), place.forward(), turn);
        if (isProcessedReach) return;
        isProcessedReach = true;
        // A target that answers false makes the pet ask for its waiting state; the change is
        // started here and not awaited.
        if (!target->ProcessWhenReach(character)) run(character.ChangeToState(IdleWaitingForMain));
    }

private:
    void Step(float step, float deltaTime) {
        engine::Object& body = character.object();
        const vec3 way = character.CurrentMoveToTarget() - body.position();
        const float left = glm::length(way);
        // A step of 0.3 towards a way-point 0.2 away ends on it and drops the other 0.1. The test
        // also keeps a distance of zero out of the division.
        body.setPosition(step >= left ? character.CurrentMoveToTarget() : body.position() + way * (step / left));
        if (Walking::FlatDistance(way, {}) >= 1e-5f)
            Walking::TurnTowards(character.Visual(), {way.x, 0, way.z}, Walking::TurnSpeed * deltaTime);
        if (step >= left) character.GetNextMoveTarget();
    }

    bool isProcessedReach = false;
};

class PetWalkToBringFoodState final : public PetWalkState {
public:
    using PetWalkState::PetWalkState;

    Task<> EnterState(Token token) override {
        // The way is looked for before the food is fetched. During a transition the StateManager
        // gives no updates until both are done, so walking starts after PutFoodOnHand has
        // finished.
        co_await PetWalkState::EnterState(token);
        co_await character.PutFoodOnHand(token);
    }
};

/// Flies along one of the stage's short cuts.
class PetGoThroughWallState final : public State {
public:
    PetGoThroughWallState(PetStateType state, Pet& pet, Ref<ThroughWallPath> path)
        : State(state, pet), throughWallPath(std::move(path)) {}

    Task<> EnterState(Token) override {
        isProcessedReach = false;
        const engine::CurvePath& curve = *throughWallPath->Path();
        distanceTravelled = curve.nearestDistance(character.object().position());
        // The end is projected onto the curve, because the end point itself may lie off it, and
        // the pet might then never come near enough.
        targetOnPath = curve.nearestPoint(throughWallPath->EndPoint()->object().position());
        character.SetAnimation(Anim::FLY, character.moveSpeed);
        return {};
    }

    void UpdateState(float deltaTime) override {
        const float step = character.moveSpeed * deltaTime;
        if (IsThere(step, glm::distance(character.object().position(), targetOnPath), 0.2f)) {
            // The copied Ref keeps the target alive during the call, even if handling the arrival
            // gives the pet another target.
            if (!std::exchange(isProcessedReach, true)) Ref<ITarget>(character.Target())->ProcessWhenReach(character);
            return;
        }
        distanceTravelled += step;
        const engine::CurvePath& curve = *throughWallPath->Path();
        character.object().setPosition(curve.pointAt(distanceTravelled));
        character.Visual().setRotation(curve.rotationAt(distanceTravelled));
    }

private:
    Ref<ThroughWallPath> throughWallPath;
    float distanceTravelled = 0;
    vec3 targetOnPath{0};
    bool isProcessedReach = false;
};

}  // namespace

// Each state that the pet may change to needs an entry here, since the StateManager looks keys up
// with at(), which throws for an unknown one.
std::vector<Ref<State>> MakePetStates(Pet& pet) {
    std::vector<Ref<State>> states;
    for (const PetStateType key : {Idle, IdleWaitingForMain})
        states.push_back(engine::make<PetIdleState>(key, pet, Anim::IDLE));
    for (const PetStateType key : {FlyToBringFood, FlyToCollectTip, FlyToMain})
        states.push_back(engine::make<PetIdleState>(key, pet, Anim::FLY));
    for (const PetStateType key : {WalkToMain, WalkToCollectTip})
        states.push_back(engine::make<PetWalkState>(key, pet));
    states.push_back(engine::make<PetWalkToBringFoodState>(WalkToBringFood, pet));
    // The path is read now and kept for as long as this set of states is used.
    for (const PetStateType key : {GoThroughWallToBringFood, GoThroughWallToCollectTip})
        states.push_back(engine::make<PetGoThroughWallState>(key, pet, pet.GoPath()));
    states.push_back(engine::make<PetGoThroughWallState>(GoThroughWallToMain, pet, pet.BackPath()));
    return states;
}

}  // namespace Runtime
