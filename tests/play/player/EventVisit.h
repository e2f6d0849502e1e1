#pragma once

namespace Runtime {

class StageFinger;

/// Some minutes on the event's map.
struct EventVisit {
    static void Work(StageFinger& finger);  ///< one thing at most: collects, and buys whatever can be paid
    static bool HasWorkedEnough();
    static bool IsRested();  ///< for the next visit
};

}  // namespace Runtime
