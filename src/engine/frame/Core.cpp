#include "engine/frame/Core.h"

namespace engine {

Core::Core() {
    frames->add(Phase::Input, [this] {
        scheduler->beginFrame();
        scheduler->runPosted();
    });
    frames->add(Phase::Start, [this] { scene->startNew(); });
    frames->add(Phase::Update, [this] { scene->update(); });
    frames->add(Phase::Tasks, [this] { scheduler->step(frameTime().delta, frameTime().unscaledDelta); });
    frames->add(Phase::Late, [this] { scene->lateUpdate(); });
    frames->add(Phase::Bury, [this] { scene->buryDestroyed(); });
}

void Core::run(float seconds, float frame) {
    for (float left = seconds; left > 0; left -= frame) step(frame);
}

}  // namespace engine
