#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Tints the light of what the cameras see that see its object: the sun's, and what is left in the shade.
class Daylight : public Renderer {
public:
    Colour sun{1, 1, 1, 1}, shade{1, 1, 1, 1};

    FIELDS(Daylight, sun, shade)

    void draw(Drawing& drawing) override;
};

}  // namespace engine
