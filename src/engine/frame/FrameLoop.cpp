#include "engine/frame/FrameLoop.h"

#include <chrono>

#include "engine/base/Log.h"

namespace engine {

void FrameLoop::step(float seconds) {
    ++time_.number;
    time_.unscaledDelta = seconds;
    time_.delta = seconds * time_.timeScale;
    time_.time += time_.delta;
    time_.unscaledTime += time_.unscaledDelta;
    for (auto& phase : work_) {
        for (auto& work : phase) {
            try {
                work();
            } catch (...) {
                log::exception("a step of the frame failed");
            }
        }
    }
}

double FrameLoop::realTime() const {
    using Clock = std::chrono::steady_clock;
    static const Clock::time_point start = Clock::now();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

}  // namespace engine
