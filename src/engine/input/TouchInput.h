#pragma once
#include "engine/input/EventSystem.h"

namespace engine {

/// Touches, gestures and keys at work in every frame. Stands after an Interface.
struct TouchInput {
    TouchInput();

    Installed<Input> input;
    Installed<EventSystem> events;
};

}  // namespace engine
