#pragma once
#include "engine/windows/Windows.h"

namespace engine {

/// Shows any number of activities at once, the newest on top. Requests for one of them are served one after another.
class ActivityContainer : public Component {
public:
    /// Showing a shown one again cleans it up and initialises the same instance anew.
    Task<> show(ViewOptions options, Args args);
    /// Nothing happens when it isn't shown.
    Task<> hide(std::string path, bool playAnimation);
    bool isShown(std::string_view path) const { return shown_.find(path) != shown_.end(); }

    FIELDS(ActivityContainer)

private:
    Task<> showNow(Task<> before, ViewOptions options, Args args);
    Task<> hideNow(Task<> before, std::string path, bool playAnimation);

    std::map<std::string, Ref<ActivityView>, std::less<>> shown_;
    std::map<std::string, Task<>, std::less<>> lastRequest_;
};

}  // namespace engine
