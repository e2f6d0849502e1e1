#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Engine;
class Object;
}  // namespace engine

namespace Runtime {

/// Fails the test when a window at rest shows a button or a text beyond the screen's edge, a text that is cut off or
/// shrunk beyond reading, or partly below a button, or a key in place of its words. It looks by itself: when a window
/// has arrived, after each touch, and now and then. Tests run on the smallest screen, so what fits there has room on
/// every other one.
class FitCheck {
public:
    struct Misfit {
        std::string path;  ///< as a finger would name it
        std::string trouble;
        engine::vec2 place;
    };

    explicit FitCheck(engine::Engine& engine);

    /// What doesn't fit below the root of a screen canvas, at this moment.
    static std::vector<Misfit> misfitsOn(const engine::Object& canvas);

    /// Leaves alone every object whose path contains this, such as a line that runs through its frame on purpose.
    void excuse(std::string path) { excused_.push_back(std::move(path)); }
    /// Draws and checks the game at 9:16, 9:21 and 3:4: build/pictures/NAME.png, NAME-tall.png and NAME-wide.png.
    void savePictures(const std::string& name);

private:
    void look(const engine::Object& canvas);
    void report(const Misfit& misfit);

    engine::Engine& engine_;
    std::vector<Misfit> suspects_;  // of the frame before: what still moves is on its way to its place
    std::vector<std::string> excused_;
    std::set<std::string> reported_;
    int framesToWait_ = 0;
};

}  // namespace Runtime
