#pragma once
#include "core/resources/ResourceData.h"

namespace Runtime {

/// Pieces of gear that are sold or given as a table describes them.
struct GearPacks {
    /// Whether the hero grows stronger with the piece. What he wears would be lost to it.
    static bool IsWorthWearing(int packId);
    /// The same of the gear among these rewards; true when there is none.
    static bool AreWorthWearing(const ResourceRows& rewards);
};

}  // namespace Runtime
