#pragma once
#include "engine/scene/Component.h"

namespace engine {

class Text;

/// Shows the frame rate, the longest frame and the memory in use, twice a second. Its template is
/// "performance-monitor".
class PerformanceMonitor : public Component {
public:
    void toggle();

    void onUpdate() override;
    static void describe(Fields<PerformanceMonitor>& f);
    CALLS(PerformanceMonitor, toggle)

private:
    Ref<Text> figures_;
    int frames_ = 0;
    float seconds_ = 0, longest_ = 0;
};

}  // namespace engine
