#pragma once
#include "engine/number/BigInt.h"

namespace Runtime {

/// What the event's stalls have earned while the player was away.
struct EventAbsence {
    static bool HasEarned();  ///< he was away long enough, and has stalls that run by themselves
    static engine::BigInt Earnings(const engine::BigInt& goldInSecond);
    /// As gold and as score, saved at once. Answers how much it was.
    static engine::BigInt Pay(const engine::BigInt& goldInSecond);
};

}  // namespace Runtime
