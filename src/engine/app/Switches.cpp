/*
 * Turns the program's arguments into a Switches value in one pass from left to right. A switch
 * that wants a value pulls the next argument through a small lambda that moves the loop's own
 * index. Seconds and sizes go through two parsers that refuse bad text and never correct it. The
 * first bad argument ends the reading with an InputError, so no caller gets half-filled switches.
 */
#include "engine/app/Switches.h"

#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/base/Error.h"

namespace engine {
namespace {

float readSeconds(const std::string& text) {
    char* end = nullptr;
    const float seconds = std::strtof(text.c_str(), &end);
    // Text left over, as in "5s", leaves *end non-zero. The negated comparison also refuses NaN,
    // which `seconds < 0` would let through.
    if (text.empty() || *end || !(seconds >= 0)) throw InputError("--for wants seconds, not \"" + text + "\"");
    return seconds;
}

ivec2 readSize(const std::string& text) {
    ivec2 size;
    char rest;
    // The %c catches leftovers: "540x960" fills two fields and passes, "540x960p" fills three and
    // is refused. The count is tested first, so size is not read before both numbers are set.
    if (std::sscanf(text.c_str(), "%dx%d%c", &size.x, &size.y, &rest) != 2 || glm::any(glm::lessThan(size, ivec2(1))) ||
        glm::any(glm::greaterThan(size, ivec2(8192))))
        throw InputError("--size wants pixels such as 540x960, not \"" + text + "\"");
    return size;
}

}  // namespace

const char* const Switches::Help =
    "  --data DIR       keep the player's progress there\n"
    "  --size WxH       of the window or of pictures; 540x960 unless given\n"
    "For tests and tools:\n"
    "  --offscreen      run without a display\n"
    "  --for SECONDS    run that much game time as fast as possible, then end\n"
    "  --touches FILE   play the game by a script; src/engine/app/TouchScript.h shows its lines\n"
    "  --scene NAME     start another scene than the game's, such as a single window\n";

Switches Switches::read(int count, const char* const* arguments) {
    Switches switches;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        const auto value = [&]() -> std::string {
            // This moves the loop on as well, so a value is not looked at as a switch: `--data
            // --help` takes "--help" as the folder.
            if (++i == count) throw InputError(std::string(name) + " wants something after it");
            return arguments[i];
        };
        if (name == "--help")
            switches.help = true;
        else if (name == "--offscreen")
            switches.offscreen = true;
        else if (name == "--for")
            switches.seconds = readSeconds(value());
        else if (name == "--data")
            switches.data = value();
        else if (name == "--touches")
            switches.touches = value();
        else if (name == "--size")
            switches.size = readSize(value());
        else if (name == "--scene")
            switches.scene = value();
        else
            throw InputError("there is no switch " + std::string(name) + "; --help lists them");
    }
    return switches;
}

}  // namespace engine
