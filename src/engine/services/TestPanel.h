#pragma once
#include <functional>
#include <string>

#include "engine/task/Task.h"

namespace engine {

/// Stands for the windows that an ad network or a store lays over the game: shows a text and, once `seconds` have
/// passed, a button to accept; answers false when the player closes it before.
using TestPanel = std::function<Task<bool>(std::string text, std::string accept, float seconds)>;

}  // namespace engine
