#pragma once
#include <functional>
#include <memory>

namespace engine {

/// Makes what the game keeps beside its scene. It is there before the scene is loaded and goes after it.
using GameState = std::function<std::shared_ptr<void>()>;

/// The whole of main(): a mistake in what the program was given ends it with one line and the exit code 2, a game
/// that can't go on with the exit code 1.
int runApplication(int count, const char* const* arguments, const GameState& game);

}  // namespace engine
