#pragma once
#include <functional>

#include "engine/base/Ref.h"

namespace Runtime {

/// For the activity that covers the way into the world of an event, and back.
struct TransitionToEventActivityData : engine::Shared {
    explicit TransitionToEventActivityData(int32_t worldId) : worldId(worldId) {}
    int32_t worldId;
};

/// For the activity in which the card of the world left folds up, and opens as that of the world reached.
struct NextWorldActivityData : engine::Shared {
    NextWorldActivityData(int32_t currentWorldId, int32_t previousWorldId, std::function<void()> continueAction)
        : currentWorldId(currentWorldId), previousWorldId(previousWorldId), continueAction(std::move(continueAction)) {}
    int32_t currentWorldId, previousWorldId;
    std::function<void()> continueAction;  ///< the player has seen it
};

}  // namespace Runtime
