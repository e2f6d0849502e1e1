#pragma once
#include "core/types/Tutorials.h"

namespace Runtime {

/// For what waits until a lesson of the main world is over: one that the game lacks counts as completed.
bool IsLessonDone(TutorialId lesson);

}  // namespace Runtime
