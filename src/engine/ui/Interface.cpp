/*
 * Hooks layout into two frame phases; in the second, canvases follow their cameras before layout
 * settles again.
 */
#include "engine/ui/Interface.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

Interface::Interface() {
    FrameLoop& frames = the<FrameLoop>();
    frames.add(Phase::Layout, [this] { layout->settle(); });
    frames.add(Phase::Settle, [this] {
        canvases->followCameras();
        layout->settle();
    });
}

}  // namespace engine
