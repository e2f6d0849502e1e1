#pragma once
#include <vector>

#include "engine/scene/Object.h"

namespace Runtime {

// Small things that stages may carry.

/// Where tutorials scroll the camera to.
class ScrollToPoint : public engine::Component {
public:
    FIELDS(ScrollToPoint)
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
