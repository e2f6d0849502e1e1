#pragma once

namespace engine {
class Modal;
}

namespace Runtime {

/// Whether the game may open a window in front of the player's, or close his, by itself. Not under his finger, while he
/// buys or plays for a prize, nor when an open window is marked as `mustNotBeCovered`.
bool MayInterrupt();

/// The same for what can wait until he has closed his windows, or all above this one, and neither a lesson nor an ad
/// runs.
bool IsPlayerFree(const engine::Modal* in = nullptr);

}  // namespace Runtime
