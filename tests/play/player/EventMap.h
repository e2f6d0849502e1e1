#pragma once

namespace Runtime {

/// The stalls of the event's map, on visits of some minutes.
struct EventMap {
    static void Work();  ///< once a second: collects, and buys whatever can be paid
    static bool HasWorkedEnough();
    static bool IsRested();  ///< for the next visit
};

}  // namespace Runtime
