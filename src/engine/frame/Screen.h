#pragma once
#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/base/The.h"

namespace engine {

/// The resolution that the game counts in: 1080 by 1920 pixels at least, and higher or wider as the device's shape
/// asks. The window scales it, so that a small window or a picture for a test shows the same.
class Screen {
public:
    static constexpr int LeastWidth = 1080, LeastHeight = 1920;
    static constexpr int MostWidth = 1440, MostHeight = 2592;  ///< windows beyond that get bars

    int width() const { return size_.x; }
    int height() const { return size_.y; }
    bool fullScreen() const { return fullScreen_; }
    void setResolution(int width, int height, bool fullScreen) {
        size_ = {width, height};
        fullScreen_ = fullScreen;
        changed();
    }

    Event<> changed;
    int targetFrameRate = 60;
    float pixelScale = 1;  ///< how many pixels of the window one of the game's takes

    // What notches and round corners take from the sides: left and bottom, right and top.
    vec2 unsafeLow{0};
    vec2 unsafeHigh{0};

private:
    ivec2 size_{LeastWidth, LeastHeight};
    bool fullScreen_ = false;
};

inline Screen& screen() { return the<Screen>(); }

}  // namespace engine
