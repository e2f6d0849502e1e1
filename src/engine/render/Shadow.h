#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/render/Renderer.h"

namespace engine {

/// A soft dark spot on the ground below its object.
class Shadow : public Renderer {
public:
    vec2 size{0.8f};  ///< along x and z
    float round = 1;  ///< 1 is an ellipse, less a softened rectangle
    float strength = 0.3f;
    float height = 0.02f;  ///< above the object's foot

    FIELDS(Shadow, size, round, strength, height)

    void draw(Drawing& drawing) override;
};

}  // namespace engine
