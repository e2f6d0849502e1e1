#pragma once
#include "engine/base/Math.h"

namespace engine {

/// Moves the list that lies topmost at a point of the screen; positive notches lead towards its beginning. A list that
/// runs across follows where none runs down, and one of pages turns a page. Beside the interface it is a gesture.
void turnWheel(vec2 screenPoint, float notches);

}  // namespace engine
