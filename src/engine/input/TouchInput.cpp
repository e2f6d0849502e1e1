/*
 * Has the frame loop call Input::step() in its input phase.
 */
#include "engine/input/TouchInput.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

TouchInput::TouchInput() {
    the<FrameLoop>().add(Phase::Input, [this] { input->step(); });
}

}  // namespace engine
