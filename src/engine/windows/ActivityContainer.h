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
    size_t count() const { return shown_.size(); }

    FIELDS(ActivityContainer)

private:
    using Work = std::function<Task<>()>;
    struct Turn : Shared {
        Completion<> over;
    };
    Task<> afterTheLast(std::string path, Work work);
    Task<> showNow(ViewOptions options, Args args);
    Task<> hideNow(std::string path, bool playAnimation);

    std::map<std::string, Ref<ActivityView>, std::less<>> shown_;
    std::map<std::string, Ref<Turn>, std::less<>> turns_;  // the latest request for each path
};

}  // namespace engine
