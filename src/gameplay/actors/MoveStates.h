#pragma once
#include <optional>

#include "engine/paths/PathFinder.h"
#include "gameplay/actors/BaseCharacter.h"
#include "gameplay/actors/StateManager.h"
#include "gameplay/actors/guests/CurveTrip.h"

namespace Runtime {

/// The steps of standing, walking and riding along a curve, for whatever keys an actor's states have.
struct Walking {
    static constexpr float TurnSpeed = 540;  ///< degrees a second

    /// Turns the model by at most so many degrees.
    static void TurnTowards(engine::Object& model, const engine::vec3& direction, float degrees);
    static float AngleBetween(const engine::vec3& a, const engine::vec3& b);  ///< 0 when one has no length
    static float FlatDistance(const engine::vec3& a, const engine::vec3& b);
    /// The step of one frame along the way, at the height of its points.
    static void StepAlongWay(Walker& walker, float deltaTime, float turnSpeed = TurnSpeed,
                             std::optional<float> height = {});
    /// The same at the actor's walking height.
    static void StepAlongWay(BaseCharacter& character, float deltaTime, float turnSpeed = TurnSpeed) {
        StepAlongWay(character, deltaTime, turnSpeed, character.highOffset);
    }
    /// Looks for a way to the target. One that isn't complete changes nothing.
    static void FindWay(Walker& walker);
};

template <class Key>
class BaseIdleState : public BaseState<Key> {
public:
    using BaseState<Key>::BaseState;

    engine::Task<> EnterState(engine::Token) override {
        this->character.SetAnimation(IdleAnim(), 1);
        return {};
    }
    virtual const char* IdleAnim() const { return "Idle"; }
};

/// Walks to the actor's target over the ground of the stage, turns to what the target faces, and reports there once.
template <class Key>
class BaseWalkState : public BaseState<Key> {
public:
    using BaseState<Key>::BaseState;

    engine::Task<> EnterState(engine::Token) override {
        isProcessedReach = false;
        FindWay();
        SetAnim();
        return {};
    }

    void UpdateState(float deltaTime) override {
        BaseCharacter& actor = this->character;
        const engine::Ref<ITarget> target = actor.Target();
        if (!target) return;
        engine::Object& place = target->Transform();
        const float distance = Walking::FlatDistance(actor.object().position(), place.position());
        if (!TestDistance(actor.moveSpeed * deltaTime, distance)) {
            Walking::StepAlongWay(actor, deltaTime);
            return;
        }
        const float turn = Walking::TurnSpeed * deltaTime;
        if (!TestAngle(turn, Walking::AngleBetween(place.forward(), actor.Visual().forward()))) {
            Walking::TurnTowards(actor.Visual(), place.forward(), turn);
        } else if (!isProcessedReach) {
            isProcessedReach = true;
            target->ProcessWhenReach(actor);
        }
    }

protected:
    virtual void SetAnim() { this->character.SetAnimation("Walk", this->character.moveSpeed); }
    virtual void FindWay() { Walking::FindWay(this->character); }
    virtual bool TestDistance(float deltaMoveDistance, float distance) {
        return distance <= deltaMoveDistance || distance <= 0.1f;
    }
    virtual bool TestAngle(float /*deltaAngle*/, float angle) { return angle <= 5; }

    bool isProcessedReach = false;
};

engine::Ref<engine::CurvePath> StageCurve();  ///< none on a stage without curves

/// Follows the stage's curve, as cars do.
template <class Key>
class GoByPath : public BaseState<Key> {
public:
    using BaseState<Key>::BaseState;

    engine::Task<> EnterState(engine::Token) override;
    void UpdateState(float deltaTime) override;

protected:
    virtual engine::Ref<engine::CurvePath> Curve() const { return StageCurve(); }
    virtual void ReachedTarget() { this->character.Target()->ProcessWhenReach(this->character); }

    CurveTrip trip;
    bool isProcessedReach = false;
};

template <class Key>
engine::Task<> GoByPath<Key>::EnterState(engine::Token) {
    isProcessedReach = false;
    const engine::Ref<engine::CurvePath> curve = Curve();
    trip = curve
               ? CurveTrip(curve, this->character.object().position(), this->character.Target()->Transform().position())
               : CurveTrip();
    this->character.SetAnimation("Walk", this->character.moveSpeed);
    return {};
}

template <class Key>
void GoByPath<Key>::UpdateState(float deltaTime) {
    if (!trip) return;  // a stage without curves: there is nowhere to go
    if (trip.Advance(this->character.moveSpeed * deltaTime)) {
        this->character.object().setPosition(trip.Position());
        this->character.Visual().setRotation(trip.Rotation());
    } else if (!std::exchange(isProcessedReach, true)) {
        ReachedTarget();
    }
}

}  // namespace Runtime
