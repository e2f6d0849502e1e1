#pragma once
#include <vector>

#include "engine/base/The.h"
#include "engine/ui/Canvas.h"

namespace engine {

/// All canvases of the running game.
class Canvases {
public:
    /// Those that draw something of their own, the lowest first, with their pictures up to date.
    const std::vector<Canvas*>& inDrawingOrder();

    /// Every object hit at a point of the screen (in pixels from the lower left), the topmost first.
    std::vector<Ref<Object>> raycastAll(vec2 screenPoint);

    /// A graphic with its place on the screen, in pixels from the lower left.
    struct Seen {
        Graphic* graphic;
        vec2 low, high;
    };
    /// What is drawn on the screen's canvases, the topmost first, down to the first that covers the screen and takes
    /// its touches, such as the backdrop of a window.
    std::vector<Seen> seenOnTop();

    void followCameras();

private:
    friend class Canvas;
    void gather(Canvas& canvas, Canvas& root);

    std::vector<Canvas*> running_;
    std::vector<Canvas*> ordered_;
};

}  // namespace engine
