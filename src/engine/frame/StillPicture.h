#pragma once
#include "engine/frame/FrameLoop.h"

namespace engine {

/// While it lives, the window keeps the picture that it shows: for frames in which nothing is fit to be seen.
class StillPicture {
public:
    explicit StillPicture(bool isWanted) {
        if (isWanted) until_ = frameTime().unscaledTime + Longest;
    }
    ~StillPicture() { until_ = 0; }
    StillPicture(const StillPicture&) = delete;
    StillPicture& operator=(const StillPicture&) = delete;

    static bool isKept() { return frameTime().unscaledTime < until_; }

private:
    static constexpr double Longest = 0.5;  // seconds, should what comes next be late
    static inline double until_ = 0;
};

}  // namespace engine
