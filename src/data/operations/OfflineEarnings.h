#pragma once
#include "engine/number/BigInt.h"

namespace Runtime {

/// What stalls have earned while the player was away. `Absence` keeps the time; the stage tells what its stalls make in
/// a second, and what multiplies it.
struct StageOfflineEarnings {
    double Longest = 0;  ///< seconds that count at most
    double Counted = 0;  ///< of these, the player was away
    engine::BigInt Gold;

    /// On the stages of the road, or of the world event.
    static StageOfflineEarnings Now(bool isInWorldEvent, const engine::BigInt& goldInSecond, float profitMultiplier,
                                    float durationMultiplier);
    /// `gold` may be a multiple of what was earned. Saved at once.
    static void Pay(bool isInWorldEvent, const engine::BigInt& gold);
};

/// The same on the event's map, where the whole time counts in full.
struct EventOfflineEarnings {
    static bool HasAny();  ///< he was away long enough, and has stalls that run by themselves
    static engine::BigInt Gold(const engine::BigInt& goldInSecond);
    /// As gold and as score, saved at once. Answers how much it was.
    static engine::BigInt Pay(const engine::BigInt& goldInSecond);
};

/// The player comes back, or his device has slept: until now he was away, wherever he is in the game.
void CountAbsence();

/// Whether any stall earns without the player: on his stage, or on the event's map while he is there.
bool EarnsWhileAway();

}  // namespace Runtime
