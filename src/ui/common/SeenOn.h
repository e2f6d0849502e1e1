#pragma once
#include "engine/base/Math.h"

namespace engine {
class Object;
}

namespace Runtime {

/// Where a point of the world is seen on a layer that covers the screen.
engine::vec3 SeenOn(const engine::Object& layer, const engine::vec3& point);

}  // namespace Runtime
