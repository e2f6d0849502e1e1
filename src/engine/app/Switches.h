#pragma once
#include <filesystem>
#include <optional>

#include "engine/base/Math.h"

namespace engine {

/// What the command line asks for.
struct Switches {
    bool help = false;
    bool offscreen = false;         ///< needs no display
    std::optional<float> seconds;   ///< runs that much game time as fast as it can, then ends
    std::filesystem::path data;     ///< where the player's progress lies; empty: the user's own folder
    std::filesystem::path touches;  ///< a TouchScript
    std::string scene = "game";
    ivec2 size{540, 960};  ///< of the window, or of pictures

    /// Throws an InputError for what it doesn't know.
    static Switches read(int count, const char* const* arguments);
    static const char* const Help;
};

}  // namespace engine
