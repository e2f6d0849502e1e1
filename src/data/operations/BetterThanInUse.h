#pragma once
#include <algorithm>
#include <limits>
#include <vector>

#include "engine/base/Ref.h"

namespace Runtime {

/// Of the things that the player has, the one worth most, if he uses one that is worth less; else none. `inUse` has an
/// empty entry for each free place.
template <class Thing, class Worth>
engine::Ref<Thing> BetterThanInUse(const std::vector<engine::Ref<Thing>>& inUse, const auto& owned, Worth worth) {
    float least = std::numeric_limits<float>::max();
    for (const engine::Ref<Thing>& thing : inUse) least = std::min(least, thing ? worth(*thing) : 0);
    engine::Ref<Thing> best;
    for (const engine::Ref<Thing>& thing : owned) {
        const float value = worth(*thing);
        if (value <= least || std::ranges::find(inUse, thing) != inUse.end()) continue;
        least = value;
        best = thing;
    }
    return best;
}

}  // namespace Runtime
