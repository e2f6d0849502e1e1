#pragma once
#include <functional>

namespace Runtime {

/// What addresses, texts and windows must know of the loaded player. The save manager fills it in; before that the answers are
/// those of a new player.
struct CurrentPlayer {
    static inline std::function<int()> WorldId = [] { return 1; };
    static inline std::function<int()> EventOfferVisualId = [] { return 1; };
    static inline std::function<bool()> IsInEventOffer = [] { return false; };  ///< plays in the event's map now
};

}  // namespace Runtime
