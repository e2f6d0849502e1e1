#pragma once
#include "ui/common/Lessons.h"

namespace Runtime {

/// Points a player who is stuck back to the crates, unless another lesson is on the screen.
void TeachLootingAgain();

}  // namespace Runtime
