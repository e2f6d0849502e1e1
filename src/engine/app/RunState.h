#pragma once
#include <string>

namespace engine {

/// What a game tells the program that runs it: `the<RunState>()`.
struct RunState {
    /// Why the game can't start. Off the screen nobody could try again, so the program ends, with the exit code 1.
    std::string failure;
    /// After this frame the scene, the game's state and the services end, and all begin as at the program's start.
    bool startsAgain = false;
};

}  // namespace engine
