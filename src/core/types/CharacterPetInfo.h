#pragma once
#include <cstdint>

namespace Runtime {

/// A battle pet as a fight sees it.
struct CharacterPetInfo {
    int32_t petId = -1;  ///< -1 for none
    float chanceToAttack = 0;
    float attack = 0;
};

}  // namespace Runtime
