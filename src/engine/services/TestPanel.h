#pragma once
#include <functional>
#include <string>

#include "engine/task/Task.h"

namespace engine {

/// Asks the player in place of the windows that an ad network or a store lays over the game: shows a text and, once
/// `seconds` have passed, a button to accept. False when it is closed without; whoever had to wait accepts either way.
using PanelQuestion = std::function<Task<bool>(std::string text, std::string accept, float seconds)>;

Task<bool> askOnTestPanel(std::string text, std::string accept, float seconds);
bool isTestPanelOpen();

}  // namespace engine
