#pragma once
#include "core/resources/ResourceData.h"
#include "data/operations/Refusal.h"

namespace Runtime {

/// What the looting mode's windows sell a level of.
enum class LootingUpgrade : uint8_t {
    Box,        ///< begins the wait for its next level
    BoxAtOnce,  ///< ends that wait, at the price of this moment
    Charm,
    FlagLevel,
    FlagRarity  ///< once the flags are at their highest level
};

/// Why one of them can't be bought, and the buying. Callers save.
struct LootingUpgrades {
    static ResourceData Price(LootingUpgrade upgrade);
    static Refusal WhyNot(LootingUpgrade upgrade);
    static Refusal Buy(LootingUpgrade upgrade);

    static ResourceData FlagPrice();
    static Refusal BuyFlag(int flagId);
};

}  // namespace Runtime
