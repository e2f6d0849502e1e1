#pragma once

namespace Runtime {

/// Whether the game may open a window in front of the player's, or close his, by itself. Not while he buys, types,
/// plays for a prize or sees what he got; nor a question, which would be answered with no.
bool MayInterrupt();

}  // namespace Runtime
