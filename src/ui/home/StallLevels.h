#pragma once

namespace Runtime {

// How far the stalls of this stage have come. One that isn't open has level 0.

int HighestStallLevel();
bool AreAllStallsMaxed();
float StallProgress();  ///< 0 to 1

}  // namespace Runtime
