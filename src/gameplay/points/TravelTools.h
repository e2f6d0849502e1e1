/*
 * Declares the vehicles that take workers and pets along a path. The base class owns the movement
 * and its registration for updates, while the subclasses know the rider, turn it and report the
 * arrival. A ride begins with the subclass's Initialize and ends in Arrive.
 */
#pragma once
#include "core/time/IUpdateTime.h"
#include "engine/scene/Object.h"
#include "gameplay/actors/guests/CurveTrip.h"

namespace Runtime {

class Character;
class Pet;
class StaffTravelEndPoint;
class StaffTravelStartPoint;

/// Carries somebody along a travel path, from its start to its end.
class TravelTool : public engine::Component, public IUpdateTime {
public:
    // Stops the updates; UpdateTime calls it itself on arrival.
    void DeInitialize();
    void UpdateTime(float deltaTime) override;

    static void describe(engine::Fields<TravelTool>& f);

protected:
    // The subclass must have stored its traveller first, since this already calls TurnRider.
    void Start(engine::Object& rider, float riderMoveSpeed, engine::Ref<engine::CurvePath> path,
               const StaffTravelStartPoint& startPoint, engine::Ref<StaffTravelEndPoint> end);
    virtual void TurnRider(const engine::vec3& direction) = 0;
    // Called once per ride, as its last step; the tool may be back in the pool afterwards.
    virtual void Arrive() = 0;

    engine::Ref<StaffTravelEndPoint> endPoint;
    // Distance per second, buffs included; set by Start.
    float currentMoveSpeed = 0;

private:
    void Move();

    bool useCharMoveSpeed = false;  ///< as fast as its rider walks
    // Ignored when useCharMoveSpeed is set.
    float moveSpeed = 3;
    engine::Ref<engine::Object> visual, holdingTransform;
    CurveTrip trip;
    // Stops further updates from moving a tool that has arrived.
    bool isProcessedReach = false;
};

/// For workers.
class StaffTravelTool : public TravelTool {
public:
    void Initialize(engine::Ref<Character> character, engine::Ref<engine::CurvePath> path,
                    const StaffTravelStartPoint& startPoint, engine::Ref<StaffTravelEndPoint> end);
    const engine::Ref<Character>& Traveller() const { return traveller; }

    FIELDS_AND_BASE(StaffTravelTool, TravelTool, useAnim, animName, visualRotateStraight)

private:
    void TurnRider(const engine::vec3& direction) override;
    void Arrive() override;

    bool useAnim = false;
    std::string animName;               ///< what the rider does meanwhile
    bool visualRotateStraight = false;  ///< the rider stays upright
    engine::Ref<Character> traveller;
};

// For pets. It sets no animation, and the pet tilts with the slope of the curve.
class PetTravelTool : public TravelTool {
public:
    void Initialize(engine::Ref<Pet> pet, engine::Ref<engine::CurvePath> path, const StaffTravelStartPoint& startPoint,
                    engine::Ref<StaffTravelEndPoint> end);
    const engine::Ref<Pet>& Traveller() const { return traveller; }

    FIELDS_AND_BASE(PetTravelTool, TravelTool)

private:
    void TurnRider(const engine::vec3& direction) override;
    void Arrive() override;

    engine::Ref<Pet> traveller;
};

}  // namespace Runtime
