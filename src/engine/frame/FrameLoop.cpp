/*
 * Advances the frame's times once and then runs the work of each phase in order, so that all work
 * in a frame reads the same delta.
 */
#include "engine/frame/FrameLoop.h"

#include <ctime>

#include "engine/base/Log.h"

namespace engine {
namespace {

/// Unlike the standard library's steady clock, this one goes on while the device sleeps.
double secondsSinceBoot() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

const double programStart = secondsSinceBoot();

}  // namespace

void FrameLoop::step(float seconds) {
    ++time_.number;
    time_.unscaledDelta = seconds;
    time_.delta = seconds * time_.timeScale;
    time_.time += time_.delta;
    time_.unscaledTime += time_.unscaledDelta;
    for (auto& phase : work_) {
        for (auto& work : phase) {
            try {
                // Caught around each piece of work, so that one failure is logged and the rest of
                // the frame still runs.
                work();
            } catch (...) {
                log::exception("a step of the frame failed");
            }
        }
    }
}

double FrameLoop::realTime() const { return secondsSinceBoot() - programStart; }

}  // namespace engine
