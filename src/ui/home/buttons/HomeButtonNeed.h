#pragma once
#include <cstdint>
#include <limits>

namespace engine {
class Object;
}

namespace Runtime {

/// Why a button of a side column should be in sight, told by what shows on it.
struct HomeButtonNeed {
    enum Reason : uint8_t { Locked, None, News, RunsOut, Reward, Hand };  ///< the later, the stronger

    Reason reason = None;
    double secondsLeft = std::numeric_limits<double>::infinity();
    bool isLit = false;  ///< by a dot or badge

    static HomeButtonNeed Of(const engine::Object& button);
    /// Of two that run out the sooner one does, unless they end together.
    bool IsStrongerThan(const HomeButtonNeed& other) const;
};

}  // namespace Runtime
