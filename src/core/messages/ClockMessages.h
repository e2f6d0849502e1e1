#pragma once

namespace Runtime {

/// The device's clock has jumped, and all saved times and events follow it: what it seemed to end may go on.
struct ClockJumpedMessage {};

}  // namespace Runtime
