#include "engine/ui/Interface.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

Interface::Interface() {
    FrameLoop& frames = the<FrameLoop>();
    frames.add(Phase::Layout, [this] { layout->settle(); });
    frames.add(Phase::Camera, [this] { canvases->followCameras(); });
    frames.add(Phase::Settle, [this] { layout->settle(); });
}

}  // namespace engine
