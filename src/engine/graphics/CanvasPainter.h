#pragma once
#include "engine/draw/Painter.h"

namespace engine {

class Camera;

/// Draws the canvases of the running game. Needs a window.
class CanvasPainter {
public:
    /// Once a frame, before the rest.
    void begin();
    /// Canvases that stand in the world, as their camera sees them.
    void drawWorld(const Camera& camera);
    /// All others, on top.
    void drawScreen();
    /// Sprites that stand in the world without a canvas share it.
    Painter& painter() { return painter_; }

private:
    Painter painter_;
};

}  // namespace engine
