#pragma once
#include "core/types/Tutorials.h"

namespace Runtime {

/// Whether the player is past a lesson of the main world. One that the game doesn't have holds nobody back.
bool IsLessonDone(TutorialId lesson);

/// Points a player who is stuck back to the crates, unless another lesson is on the screen.
void TeachLootingAgain();

}  // namespace Runtime
