/*
 * Hangs the work of scene and scheduler into the phases of the frame loop; the order of `Phase`
 * decides when each runs, not the order of these calls.
 */
#include "engine/frame/Core.h"

#include <cmath>

namespace engine {

Core::Core() {
    frames->add(Phase::Input, [this] { scheduler->beginFrame(); });
    frames->add(Phase::Results, [this] { scheduler->runPosted(); });
    frames->add(Phase::Start, [this] { scene->startNew(); });
    frames->add(Phase::Update, [this] { scene->update(); });
    frames->add(Phase::Tasks, [this] { scheduler->step(frameTime().delta, frameTime().unscaledDelta); });
    frames->add(Phase::Late, [this] { scene->lateUpdate(); });
    frames->add(Phase::Bury, [this] { scene->buryDestroyed(); });
}

void Core::run(float seconds, float frame) {
    // The 0.01 absorbs rounding: a quotient of 6.0001 gives 6 steps, not 7, while 6.5 still gives
    // 7.
    for (int left = int(std::ceil(seconds / frame - 0.01f)); left > 0; --left) step(frame);
}

}  // namespace engine
