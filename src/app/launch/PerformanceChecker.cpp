#include "app/launch/PerformanceChecker.h"

#include "engine/base/The.h"
#include "engine/frame/FrameLoop.h"
#include "engine/render/Drawing.h"
#include "engine/services/Device.h"

namespace Runtime {

using engine::GraphicsQuality;

COMPONENT(PerformanceChecker);

namespace {

constexpr double TIME_SHOULD_BE_RECORD = 25;  ///< seconds that are judged together
constexpr double FPS_THRESHOLD = 38;
constexpr double FPS_CEIL = 50;
constexpr int RAM_THRESHOLD = 3000;  ///< megabytes

}  // namespace

void PerformanceChecker::onCreate() {
    const bool isSmall = engine::the<engine::Device>().systemMemoryMB() < RAM_THRESHOLD;
    if (isSmall) GraphicsQuality::level = std::max(GraphicsQuality::level, 2);
}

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
    if (fps <= FPS_THRESHOLD)
        GraphicsQuality::level = std::min(GraphicsQuality::level + 1, GraphicsQuality::Cheapest);
    else if (fps >= FPS_CEIL)
        GraphicsQuality::level = std::max(GraphicsQuality::level - 1, 0);
}

}  // namespace Runtime
