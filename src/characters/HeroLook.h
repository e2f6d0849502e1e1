#pragma once
#include <cstdint>
#include <vector>

namespace Runtime {

struct PVPPlayer;

/// What a looting hero looks like, in plain ids: the player's, a rival's, or one who shows off a set.
struct HeroLook {
    int32_t characterId = 0;
    std::vector<int32_t> gearIds{};    ///< all that is worn; an id tells its slot
    std::vector<int32_t> hiddenIds{};  ///< of those: not seen, but they count for the aura
    int32_t bellId = 0;

    /// The skin in use and the worn gear, as the player has chosen to show it.
    static HeroLook OfPlayer();
    static HeroLook OfProfile(const PVPPlayer& profile);

    int32_t HatId() const;  ///< 0 without one
    void ShowHat(bool shown);
    bool Shows(int32_t gearId) const;
};

}  // namespace Runtime
