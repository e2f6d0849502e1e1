#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"

namespace engine {

/// The ground of a stage on which actors walk, lying around its object. Boxes on the layer "Obstacle" block it.
class WalkGrid : public Component {
public:
    float cell = 0.25f;
    vec2 size{14, 30};
    float clearance = 0.45f;  ///< how far from counters actors like to walk; in narrow places they come closer

    FIELDS(WalkGrid, cell, size, clearance)
};

}  // namespace engine
