#pragma once
#include <functional>
#include <set>

#include "core/types/ActorStates.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

class Character;
class PetTravelTool;
class StaffTravelTool;

class StaffTravelStartPoint : public TargetPoint {
public:
    void Initalize(std::function<void(Character&)> reachAction, std::function<void(Pet&)> petReachAction);
    void ProcessWhenReach(BaseCharacter& character) override;
    bool ProcessWhenReach(Pet& pet) override;
    FIELDS(StaffTravelStartPoint)

private:
    std::function<void(Character&)> reachAction;
    std::function<void(Pet&)> petReachAction;
};

/// Where travel tools set down whom they carried.
class StaffTravelEndPoint : public engine::Component {
public:
    void Initialize(std::function<void(Character&)> reachAction, std::function<void(Pet&)> petReachAction);
    void ProcessWhenReach(StaffTravelTool& tool);
    void ProcessWhenReach(PetTravelTool& tool);
    FIELDS(StaffTravelEndPoint)

private:
    std::function<void(Character&)> reachAction;
    std::function<void(Pet&)> petReachAction;
};

/// A way that workers and pets ride. A go path leads towards the stalls it serves; its back path leads back.
class StaffTravelPath : public engine::Component {
public:
    void Initialize();
    void DeInitialize();

    const std::vector<int>& ServedStallIds() const { return servedStallIds; }
    const engine::Ref<engine::CurvePath>& Path() const { return path; }
    const engine::Ref<StaffTravelStartPoint>& StartPoint() const { return startPoint; }
    const engine::Ref<StaffTravelEndPoint>& EndPoint() const { return endPoint; }
    bool IsBackPath() const { return isBackPath; }
    int PathIndex() const { return pathIndex; }  ///< from 1 on; inner branches have higher ones
    int OppositePathIndex() const { return oppositePathIndex; }

    /// Where the way back begins from the innermost branch that an actor has ridden into; none when it is in none.
    static engine::Ref<ITarget> WayBack(const std::set<int>& passedPathIndices);
    /// To a place at the counter, by the way back if it came by one.
    static void SendTo(Character& worker, const engine::Ref<ITarget>& place);
    /// The next ride on a worker's way to a stall; none when it can walk there.
    static engine::Ref<ITarget> NextRideToStall(Character& character, int stallId);
    /// Sends a worker on towards a stall: to its next ride, or to its holding target.
    static void ProcessToReachStall(Character& character, int stallId, CharacterStateType stateType);

    static void describe(engine::Fields<StaffTravelPath>& f);

private:
    engine::Task<> StaffReachStart(engine::Ref<Character> character);
    void StaffReachEnd(Character& character);
    engine::Task<> PetReachStart(engine::Ref<Pet> pet);
    void PetReachEnd(Pet& pet);
    void Pass(std::set<int>& passedPathIndices) const;

    bool isBackPath = false;
    float endHightOffset = 0;  ///< the walking height beyond the end
    int pathIndex = 0;
    int oppositePathIndex = 0;
    std::vector<int> servedStallIds;
    std::string travelToolPrefab, petTravelToolPrefab;
    engine::Ref<engine::CurvePath> path;
    engine::Ref<StaffTravelStartPoint> startPoint;
    engine::Ref<StaffTravelEndPoint> endPoint;
    engine::CancelSource lifeTimeTokenSource;
};

}  // namespace Runtime
