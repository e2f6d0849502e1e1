/*
 * Sums up frames and their unscaled time; once half a second has gathered, it writes the average
 * rate, the longest frame and the resident memory into one text and starts again from zero.
 */
#include "engine/debug/PerformanceMonitor.h"

#include <unistd.h>

#include <fstream>

#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"

namespace engine {

COMPONENT(PerformanceMonitor);

namespace {

long residentMegabytes() {
    long pages = 0, resident = 0;
    // The second number is the resident part, counted in pages; the shift by 20 below turns bytes
    // into megabytes.
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * sysconf(_SC_PAGESIZE) >> 20;
}

}  // namespace

void PerformanceMonitor::describe(Fields<PerformanceMonitor>& f) { f.field<&PerformanceMonitor::figures_>("figures"); }

void PerformanceMonitor::toggle() { object().setActive(!object().active()); }

void PerformanceMonitor::onUpdate() {
    ++frames_;
    seconds_ += frameTime().unscaledDelta;
    longest_ = std::max(longest_, frameTime().unscaledDelta);
    if (seconds_ < 0.5f) return;
    char text[96];
    std::snprintf(text, sizeof text, "%.0f fps, longest %.0f ms\n%ld MB", double(float(frames_) / seconds_),
                  double(longest_ * 1000), residentMegabytes());
    figures_->setText(text);
    frames_ = 0;
    seconds_ = longest_ = 0;
}

}  // namespace engine
