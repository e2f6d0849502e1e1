#include "app/launch/PerformanceChecker.h"

#include "engine/frame/FrameLoop.h"
#include "engine/render/Drawing.h"

namespace Runtime {

using engine::GraphicsQuality;

COMPONENT(PerformanceChecker);

namespace {

constexpr double TIME_SHOULD_BE_RECORD = 25;  ///< seconds that are judged together
constexpr double FPS_THRESHOLD = 38;
constexpr double FPS_CEIL = 50;
/// The cheapest one halves the frames, so that no way would lead back: it is left to the player.
constexpr int LAST_STEP = GraphicsQuality::Cheapest - 1;

}  // namespace

void PerformanceChecker::ResetData() {
    _currentTimeRecord = _totalFps = 0;
    _frameCount = 0;
}

void PerformanceChecker::onUpdate() {
    const float seconds = engine::frameTime().unscaledDelta;
    if (seconds <= 0) return;
    _currentTimeRecord += double(seconds);
    _totalFps += double(1 / seconds);
    ++_frameCount;
    if (_currentTimeRecord < TIME_SHOULD_BE_RECORD) return;
    const double fps = _totalFps / double(_frameCount);
    ResetData();
    int& level = GraphicsQuality::level;
    if (fps <= FPS_THRESHOLD && level < LAST_STEP)
        ++level;
    else if (fps >= FPS_CEIL && level > GraphicsQuality::chosen)
        --level;
}

}  // namespace Runtime
