#pragma once

namespace engine {

/// Gives memory that isn't used back to the system. It takes some milliseconds, so call it while nothing moves.
void returnFreeMemory();

}  // namespace engine
