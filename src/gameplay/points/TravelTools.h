#pragma once
#include "core/time/IUpdateTime.h"
#include "engine/scene/Object.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

class Character;
class Pet;
class StaffTravelEndPoint;
class StaffTravelStartPoint;

/// Carries a worker along a travel path.
class StaffTravelTool : public engine::Component, public IUpdateTime {
public:
    void Initialize(engine::Ref<Character> character, engine::Ref<engine::CurvePath> pathCreator,
                    const StaffTravelStartPoint& startPoint, engine::Ref<StaffTravelEndPoint> endPoint);
    void DeInitialize();
    const engine::Ref<Character>& Traveller() const { return traveller; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<StaffTravelTool>& f);

private:
    void UpdateRotation();

    bool useCharMoveSpeed = false;
    float moveSpeed = 3;
    bool useAnim = false;
    std::string animName;
    bool visualRotateStraight = false;  ///< the rider stays upright
    engine::Ref<engine::Object> visual, holdingTransform;
    engine::Ref<Character> traveller;
    engine::Ref<engine::CurvePath> pathCreator;
    engine::Ref<StaffTravelEndPoint> endPoint;
    float distanceTravelled = 0;
    engine::vec3 targetOnPath{0};
    float currentMoveSpeed = 0;
    bool isProcessedReach = false;
};

/// The same for a pet.
class PetTravelTool : public engine::Component, public IUpdateTime {
public:
    void Initialize(engine::Ref<Pet> pet, engine::Ref<engine::CurvePath> pathCreator,
                    const StaffTravelStartPoint& startPoint, engine::Ref<StaffTravelEndPoint> endPoint);
    void DeInitialize();
    const engine::Ref<Pet>& Traveller() const { return traveller; }

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<PetTravelTool>& f);

private:
    bool useCharMoveSpeed = false;
    float moveSpeed = 3;
    engine::Ref<engine::Object> visual, holdingTransform;
    engine::vec3 targetOnPath{0};
    bool isProcessedReach = false;
    float distanceTravelled = 0;
    engine::Ref<Pet> traveller;
    engine::Ref<engine::CurvePath> pathCreator;
    engine::Ref<StaffTravelEndPoint> endPoint;
    float currentMoveSpeed = 0;
};

}  // namespace Runtime
