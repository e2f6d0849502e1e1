/*
 * Turns a skin tier into its rarity and display name through two tables indexed by the tier's
 * number, so both must keep the same order.
 */
#include "core/types/LootingGearExtensions.h"

#include <array>

namespace Runtime {

RarityType SkinTierTypeExtensions::GetRarityType(SkinTierType tier) {
    using enum RarityType;
    constexpr std::array rarities{Common,    Green,     Rare,     Epic,     Legendary,
                                  Legendary, Legendary, Ultimate, Ultimate, Ultimate};
    // The cast turns a negative tier into a huge index, so one comparison guards both ends: 5
    // gives Legendary, 10 falls back to Common.
    return size_t(tier) < rarities.size() ? rarities[size_t(tier)] : Common;
}

const char* SkinTierTypeExtensions::GetNameTier(SkinTierType tier) {
    constexpr std::array names{"Eh...",
                               "Dull",
                               "Common",
                               "Basic",
                               "Awesome",
                               "Absolutely Amazing",
                               "Astonishing Apex Artifact",
                               "Sublime",
                               "Superb Standard",
                               "Supreme Super Style"};
    return names[size_t(tier) < names.size() ? size_t(tier) : 0];
}

}  // namespace Runtime
