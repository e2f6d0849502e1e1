#pragma once
#include "engine/frame/FrameLoop.h"
#include "engine/time/DateTime.h"

namespace engine {

/// While it lives, the calendar's clock follows the time of the frames instead of the device: for hours of play in
/// seconds.
class GameClock {
public:
    explicit GameClock(DateTime start) {
        DateTime::setClock(
            [start] { return has<FrameLoop>() ? start + TimeSpan::fromSeconds(frameTime().unscaledTime) : start; });
    }
    ~GameClock() { DateTime::setClock({}); }
    GameClock(const GameClock&) = delete;
    GameClock& operator=(const GameClock&) = delete;
};

}  // namespace engine
