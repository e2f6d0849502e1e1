#pragma once
#include <vector>

#include "engine/paths/CurvePath.h"
#include "engine/scene/Object.h"

namespace Runtime {

// Small things that stages may carry.

/// Where tutorials scroll the camera to.
class ScrollToPoint : public engine::Component {
public:
    FIELDS(ScrollToPoint)
};

/// Holds one curve of the stage.
class StagePathContainer : public engine::Component {
public:
    const engine::Ref<engine::CurvePath>& PathCreator() const { return _pathCreator; }

    FIELDS(StagePathContainer, _pathCreator)

private:
    engine::Ref<engine::CurvePath> _pathCreator;
};

/// Hands ready-made instances to the pool, each named after its template.
class LoadAssetToPool : public engine::Component {
public:
    void onCreate() override;
    FIELDS(LoadAssetToPool, _loadedGameObjects)

private:
    std::vector<engine::Ref<engine::Object>> _loadedGameObjects;
};

}  // namespace Runtime
