/*
 * Defines how a pet behaves in its states: it stands with an animation, walks to its target or
 * follows a curve. EnterState prepares the animation and the way, UpdateState moves the pet, and
 * on arrival the target's ProcessWhenReach is called. MakePetStates ties the state keys to these
 * classes; keys that share a class differ in animation or path at most.
 */
#include "gameplay/actors/pets/PetStates.h"

#include "core/util/Constants.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/points/ThroughWallPath.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;
using engine::Token;
using State = PetBaseState<PetStateType>;

/// Stands, or sits on what carries it.
class PetIdleState final : public State {
public:
    PetIdleState(PetStateType state, Pet& pet, const char* animation) : State(state, pet), _animation(animation) {}

    Task<> EnterState(Token) override {
        character.SetAnimation(_animation, 1);
        return {};
    }

private:
    // Only the pointer is kept, so the text must live as long as the state.
    const char* _animation;
};

/// Walks to its target, turns to what that faces, and reports there once.
class PetWalkState : public State {
public:
    using State::State;

    Task<> EnterState(Token) override {
        // One object serves each visit to this state, so the flag has to be cleared on entry.
        isProcessedReach = false;
        Walking::FindWay(character);
        character.SetAnimation(Anim::WALK, character.moveSpeed);
        return {};
    }

    void UpdateState(float deltaTime) override {
        const Ref<ITarget> target = character.Target();
        if (!target) return;
        const engine::Object& place = target->Transform();
        const float step = character.moveSpeed * deltaTime;
        const float distance = glm::distance(character.object().position(), place.position());
        // Near enough is 0.1, or one step if that is longer, up to 0.3. At speed 3 a tick of 0.05
        // steps 0.15, so 0.14 away counts as there; a tick of 0.2 would step 0.6, and the limit is
        // 0.3.
        if (distance > 0.1f && distance > std::min(step, 0.3f)) return Step(deltaTime);

        const float turn = Walking::TurnSpeed * deltaTime;
        const float angle = Walking::AngleBetween(place.forward(), character.Visual().forward());
        if (angle > 5) return Walking::TurnTowards(character.Visual(), place.forward(), turn);
        if (isProcessedReach) return;
        // Set before the call: if reaching the target enters this state again, EnterState clears
        // the flag, and setting it afterwards would keep the pet from reporting at its next
        // target.
        isProcessedReach = true;
        if (!target->ProcessWhenReach(character)) run(character.ChangeToState(PetStateType::IdleWaitingForMain));
    }

private:
    void Step(float deltaTime) {
        // The places beside the main character move with it, also into counters: a pet that finds its own gone
        // chooses anew.
        const bool wayHasEnded = !character.HasNextMoveTarget() &&
                                 glm::distance(character.object().position(), character.CurrentMoveToTarget()) < 0.001f;
        // Not forced, so a pet whose state isn't available stays as it is.
        if (wayHasEnded) return character.UpdateStateByMainState(false);
        Walking::StepAlongWay(character, deltaTime);
    }

    bool isProcessedReach = false;
};

class PetWalkToBringFoodState final : public PetWalkState {
public:
    using PetWalkState::PetWalkState;

    Task<> EnterState(Token token) override {
        // The way and the animation are set before the wait for the food.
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
        // Made anew on each entry, because the curve has to be joined from where the pet is now.
        trip = CurveTrip(throughWallPath->Path(), character.object().position(),
                         throughWallPath->EndPoint()->object().position());
        character.SetAnimation(Anim::FLY, character.moveSpeed);
        return {};
    }

    void UpdateState(float deltaTime) override {
        if (trip.Advance(character.moveSpeed * deltaTime)) {
            character.object().setPosition(trip.Position());
            character.Visual().setRotation(trip.Rotation());
        } else if (!std::exchange(isProcessedReach, true)) {
            // By the end of the trip a target must be set. The Ref is copied, as the call may give
            // the pet another target while it runs.
            Ref<ITarget>(character.Target())->ProcessWhenReach(character);
        }
    }

private:
    Ref<ThroughWallPath> throughWallPath;
    CurveTrip trip;
    bool isProcessedReach = false;
};

}  // namespace

std::vector<Ref<State>> MakePetStates(Pet& pet) {
    std::vector<Ref<State>> states;
    for (const PetStateType key : {PetStateType::Idle, PetStateType::IdleWaitingForMain})
        states.push_back(engine::make<PetIdleState>(key, pet, Anim::IDLE));
    for (const PetStateType key :
         {PetStateType::FlyToBringFood, PetStateType::FlyToCollectTip, PetStateType::FlyToMain})
        states.push_back(engine::make<PetIdleState>(key, pet, Anim::FLY));
    for (const PetStateType key : {PetStateType::WalkToMain, PetStateType::WalkToCollectTip})
        states.push_back(engine::make<PetWalkState>(key, pet));
    states.push_back(engine::make<PetWalkToBringFoodState>(PetStateType::WalkToBringFood, pet));
    // The states are made even for a pet without these paths, but entering one uses its path
    // unchecked, so HaveThroughWallPath has to hold by then.
    for (const PetStateType key : {PetStateType::GoThroughWallToBringFood, PetStateType::GoThroughWallToCollectTip})
        states.push_back(engine::make<PetGoThroughWallState>(key, pet, pet.GoPath()));
    states.push_back(engine::make<PetGoThroughWallState>(PetStateType::GoThroughWallToMain, pet, pet.BackPath()));
    return states;
}

}  // namespace Runtime
