#pragma once
#include <functional>
#include <vector>

#include "engine/paths/PathFinder.h"
#include "engine/scene/Component.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

/// The ways of the stage that is built: over its ground, and along its curves.
class MapManager : public engine::Component {
public:
    using OnPathComplete = std::function<void(const engine::FoundPath&)>;

    /// Reads the ground of a new stage.
    void Initialize(std::vector<engine::Ref<engine::CurvePath>> creators);
    /// The callback runs inside the call.
    void FindPathToPosition(const engine::vec3& startPosition, const engine::vec3& endPosition,
                            const OnPathComplete& onPathComplete);
    engine::Ref<engine::CurvePath> TryGetSuitablePathCreator() const;  ///< none on a stage without curves
    engine::PathFinder& ActiveGraph() { return _pathFinder; }

    FIELDS(MapManager)

private:
    std::vector<engine::Ref<engine::CurvePath>> _pathCreators;
    engine::PathFinder _pathFinder;
};

}  // namespace Runtime
