#pragma once

namespace Runtime {

/// The time that the player was away from the event's map.
struct EventAbsence {
    static bool HasEarned();  ///< long enough, and with stalls that run by themselves
    static void Restart();
};

}  // namespace Runtime
