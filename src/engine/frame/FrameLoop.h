#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/The.h"

namespace engine {

/// The steps of one frame, in this order.
enum class Phase : uint8_t {
    Input,    ///< touches, keys and gestures
    Results,  ///< what other threads posted
    Start,    ///< onStart of what is new
    Update,   ///< onUpdate
    Animate,  ///< animators and cut-scenes; clip events fire
    Tween,    ///< tweens and their callbacks
    Tasks,    ///< delays, frame waits, conditions
    Layout,   ///< interface layout of what changed
    Late,     ///< onLateUpdate, scroll views settle
    Camera,   ///< the camera rig follows, canvases follow the camera
    Settle,   ///< layout again where the late steps changed something
    Draw,     ///< particles, trails, drawing
    Bury,     ///< objects destroyed in this frame go
    Count
};

/// Times of the current frame in seconds; they don't change within it.
struct FrameTime {
    float delta = 0;  ///< scaled by timeScale
    float unscaledDelta = 0;
    double time = 0;  ///< scaled, since the start
    double unscaledTime = 0;
    float timeScale = 1;
    uint64_t number = 0;  ///< of the frame; what began in this frame counts time from the next one on
};

/// Runs the frames. Each module puts its own work into a phase; within a phase, work runs in the order it came.
class FrameLoop {
public:
    void add(Phase phase, std::function<void()> work) { work_[size_t(phase)].push_back(std::move(work)); }

    /// One frame with a given time: no sleeping, no clamping.
    void step(float seconds);

    const FrameTime& time() const { return time_; }
    void setTimeScale(float scale) { time_.timeScale = scale; }
    /// Real seconds since the start; goes on while the system suspends the game.
    double realTime() const;

private:
    FrameTime time_;
    std::array<std::vector<std::function<void()>>, size_t(Phase::Count)> work_;
};

inline const FrameTime& frameTime() { return the<FrameLoop>().time(); }

}  // namespace engine
