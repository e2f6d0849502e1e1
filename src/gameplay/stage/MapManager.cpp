/*
 * Finds ways across the stage: ground routes are searched on a graph, while curves come from the
 * list given to `Initialize`, which replaces the earlier one and rescans the graph.
 */
#include "gameplay/stage/MapManager.h"

#include "engine/paths/CurvePath.h"

namespace Runtime {

COMPONENT(MapManager);

void MapManager::Initialize(std::vector<engine::Ref<engine::CurvePath>> creators) {
    _pathCreators = std::move(creators);
    _pathFinder.rescan();
}

void MapManager::FindPathToPosition(const engine::vec3& startPosition, const engine::vec3& endPosition,
                                    const OnPathComplete& onPathComplete) {
    _pathFinder.findPath(startPosition, endPosition, onPathComplete);
}

engine::Ref<engine::CurvePath> MapManager::TryGetSuitablePathCreator() const {
    // The first curve handed over is chosen, so their order matters.
    return _pathCreators.empty() ? nullptr : _pathCreators.front();
}

}  // namespace Runtime
