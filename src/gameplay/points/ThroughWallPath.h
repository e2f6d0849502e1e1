#pragma once
#include <functional>

#include "gameplay/actors/ITarget.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

/// The start and the end of a through-wall path.
class ThroughWallPoint : public TargetPoint {
public:
    void Initialize(std::function<void(Pet&)> action) { reachAction = std::move(action); }
    using TargetPoint::ProcessWhenReach;
    bool ProcessWhenReach(Pet& pet) override;

private:
    std::function<void(Pet&)> reachAction;
};

class StartThroughWallPoint : public ThroughWallPoint {
public:
    FIELDS(StartThroughWallPoint)
};

class EndThroughWallPoint : public ThroughWallPoint {
public:
    FIELDS(EndThroughWallPoint)
};

/// A short cut for pets, into the area where guests are served or out of it.
class ThroughWallPath : public engine::Component {
public:
    void Initialize();
    void DeInitialize();

    const engine::Ref<engine::CurvePath>& Path() const { return path; }
    const engine::Ref<StartThroughWallPoint>& StartPoint() const { return startPoint; }
    const engine::Ref<EndThroughWallPoint>& EndPoint() const { return endPoint; }
    bool IsBackPath() const { return isBackPath; }

    static void describe(engine::Fields<ThroughWallPath>& f);

private:
    void ReachStart(Pet& pet);
    static void ReachEnd(Pet& pet);

    bool isBackPath = false;
    engine::Ref<engine::CurvePath> path;
    engine::Ref<StartThroughWallPoint> startPoint;
    engine::Ref<EndThroughWallPoint> endPoint;
};

}  // namespace Runtime
