#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Draws the world less finely where the game runs slowly, and as finely as the player wants where it runs fast.
class PerformanceChecker : public engine::Component {
public:
    void ResetData();

    void onUpdate() override;

    FIELDS(PerformanceChecker)

private:
    double _currentTimeRecord = 0;
    double _totalFps = 0;
    int64_t _frameCount = 0;
};

}  // namespace Runtime
