#pragma once
#include "core/types/Tutorials.h"

namespace Runtime {

/// For what waits until a lesson is over: one that the game lacks counts as completed.
bool IsPastLesson(TutorialId lesson, bool isCheckMain = false);

}  // namespace Runtime
