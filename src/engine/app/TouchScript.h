#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/task/Task.h"

namespace engine {

/// A file that plays the game, one step a line: a time in seconds and what to do. "+2" counts from the end of the
/// step before, "12.5" from the start of the game. For places see Finger.h.
///
///     +1    tap ui-modal-settings/_closeBtn
///     +0.5  hold 540 300 for 2
///     +0.5  drag 540 1500 to 540 900
///     +0    key back
///     20    picture settings.png      # pictures go to the current folder
class TouchScript {
public:
    TouchScript() = default;  ///< does nothing
    explicit TouchScript(const std::filesystem::path& file);

    /// Fails with an InputError that names the line. The script must outlive it.
    Task<> play(std::function<void(const std::string& file)> savePicture) const;

private:
    struct Step {
        int line = 0;
        float time = 0;
        bool fromLast = false;
        std::string verb, place, to;
        float seconds = 0;
    };
    Step read(int line, std::string_view text) const;
    static Task<> run(const Step& step, std::function<void(const std::string& file)> savePicture);

    std::string name_;
    std::vector<Step> steps_;
};

}  // namespace engine
