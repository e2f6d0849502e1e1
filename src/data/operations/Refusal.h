#pragma once
#include <cstdint>

namespace Runtime {

/// Why a rule did nothing. It checks its own conditions; the window that asked words the answer or leads on.
enum class Refusal : uint8_t {
    None,        ///< it was done, or can be
    NotOwned,    ///< the player doesn't have it, or nobody offers it
    AtTop,       ///< there is no further level, or the player has it already
    TooEarly,    ///< the last one isn't over yet
    NotReached,  ///< it needs a later stage or a higher level of the hero
    CantPay      ///< too few gems, or too little food
};

}  // namespace Runtime
