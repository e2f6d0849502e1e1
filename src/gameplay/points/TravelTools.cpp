/*
 * Moves a rented tool along a curve with its rider attached. Initialize of the subclass stores the
 * rider and calls Start, which sets up the trip and registers for time updates. UpdateTime then
 * advances the trip until it ends, unregisters the tool and calls Arrive, which reports to the end
 * point.
 */
#include "gameplay/points/TravelTools.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "core/types/TypeExtensions.h"
#include "engine/paths/CurvePath.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using engine::vec3;

COMPONENT(StaffTravelTool);
COMPONENT(PetTravelTool);

void TravelTool::describe(engine::Fields<TravelTool>& f) {
    FIELD_LIST(TravelTool, useCharMoveSpeed, moveSpeed, visual, holdingTransform)
}

namespace {

/// What bought upgrades of the stage make of a tool's speed.
float SpeedFactor() {
    const GameplayManager& gameplay = Get<GameplayManager>();
    // Buffs are added up, not multiplied: 0.25 and 0.5 give 1.75.
    float factor = 1;
    for (const StageUpgradeConfigItem& upgrade : gameplay.UpgradeConfigItems())
        if (UpgradeTypeExtensions::ShouldUpdateTravelSpeed(upgrade.upgradeType) &&
            gameplay.IsCompletedUpgrade(upgrade.upgradeId))
            factor += upgrade.buffValue;
    return factor;
}

}  // namespace

void TravelTool::Start(engine::Object& rider, float riderMoveSpeed, Ref<engine::CurvePath> path,
                       const StaffTravelStartPoint& startPoint, Ref<StaffTravelEndPoint> end) {
    rider.setParent(holdingTransform.get(), false);
    rider.setLocalScale(1);
    rider.setLocalPosition({0, 0, 0});
    endPoint = std::move(end);
    // Tools come from a pool, so the flag may still be set from the last ride.
    isProcessedReach = false;

    trip = CurveTrip(std::move(path), startPoint.object().position(), endPoint->object().position(), 0.1f);
    // Worked out once per ride; an upgrade bought during it counts from the next one.
    currentMoveSpeed = SpeedFactor() * (useCharMoveSpeed ? riderMoveSpeed : moveSpeed);
    // Puts tool and rider at the start at once instead of at the first update.
    Move();
    Get<TimeManager>().RegisterUpdateTime(this);
}

void TravelTool::DeInitialize() { Get<TimeManager>().UnRegisterUpdateTime(this); }

void TravelTool::UpdateTime(float deltaTime) {
    if (isProcessedReach) return;
    // Advance returns true while there is way left.
    if (trip.Advance(currentMoveSpeed * deltaTime)) return Move();
    // The flag and the unregistering come before Arrive, because Arrive gives the tool back to the
    // pool and nothing may touch the ride after that.
    isProcessedReach = true;
    DeInitialize();
    Arrive();
}

void TravelTool::Move() {
    object().setPosition(trip.Position());
    visual->setRotation(trip.Rotation());
    TurnRider(trip.Direction());
}

void StaffTravelTool::Initialize(Ref<Character> character, Ref<engine::CurvePath> path,
                                 const StaffTravelStartPoint& startPoint, Ref<StaffTravelEndPoint> end) {
    // Must be set before Start, whose first Move already turns the traveller.
    traveller = std::move(character);
    Start(traveller->object(), traveller->moveSpeed, std::move(path), startPoint, std::move(end));
    // Comes after Start, which works out currentMoveSpeed.
    if (useAnim) traveller->SetAnimation(animName, currentMoveSpeed, false);
}

void StaffTravelTool::TurnRider(const vec3& direction) {
    // Dropping the height keeps the rider level: (1, 2, 0) becomes (1, 0, 0).
    traveller->Visual().setRotation(
        engine::lookAlong(visualRotateStraight ? vec3(direction.x, 0, direction.z) : direction));
}

void StaffTravelTool::Arrive() { endPoint->ProcessWhenReach(*this); }

void PetTravelTool::Initialize(Ref<Pet> pet, Ref<engine::CurvePath> path, const StaffTravelStartPoint& startPoint,
                               Ref<StaffTravelEndPoint> end) {
    traveller = std::move(pet);
    Start(traveller->object(), traveller->moveSpeed, std::move(path), startPoint, std::move(end));
}

void PetTravelTool::TurnRider(const vec3& direction) { traveller->Visual().setRotation(engine::lookAlong(direction)); }
void PetTravelTool::Arrive() { endPoint->ProcessWhenReach(*this); }

}  // namespace Runtime
