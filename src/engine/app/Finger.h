#pragma once
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {

/// Touches the running game as a player would, for tests and tools.
///
/// A place is the name of a control, such as "ui-modal-settings/_closeBtn": the first active object of that name,
/// anywhere below one of the name before it. "cell#3" is the third of that name. Or it is a pixel of the game's screen
/// counted from the upper left: "540 300". That screen is 1080 across (more where it is wider than 9:16), whatever the
/// size of the window or of a picture.
namespace finger {

/// The object of that name, whether it can be touched or not; empty when none is active.
Ref<Object> find(std::string_view control);

// Each waits until the control is there, takes taps and nothing covers it, and until it isn't half a double tap. After
// 10 seconds of game time it gives up with an InputError that says why.
Task<> tap(std::string place);
Task<> doubleTap(std::string place);  ///< the second half comes at once, whatever the first one did
Task<> hold(std::string place, float seconds);
Task<> drag(std::string from, std::string to, float seconds = 0.3f);
Task<> pressBack();

// Points as cameras answer them: pixels of the game's screen from the lower left. Nothing is waited for.
Task<> tap(vec2 point);
Task<> drag(vec2 from, vec2 to, float seconds = 0.3f);

}  // namespace finger
}  // namespace engine
