#pragma once
#include <string>

#include "engine/task/Task.h"

namespace Runtime {

/// Does what lessons ask, with a finger: taps talks on, and what the hand points at.
class Pupil {
public:
    bool Follow();  ///< one tap at most; false while no lesson blocks the screen

    static bool IsBlocked();
    static bool IsTalkShown();
    static std::string PointedAt();  ///< the name of the control; empty while no hand of a lesson is seen

private:
    engine::Task<> _tap;
};

}  // namespace Runtime
