#pragma once

namespace Runtime {

/// Lets the shared services below ask for the loaded player and the device's settings. Before there are any, the
/// answers are those of a new player, in the language that is saved.
void AnswerForPlayer();

}  // namespace Runtime
