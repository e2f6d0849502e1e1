#pragma once
#include "engine/reflect/Fields.h"
#include "engine/tween/Easing.h"

namespace engine {

/// How a view comes: from this opacity and size to its own. It leaves the same way back. In real seconds.
struct Transition : Shared {
    float duration = 0;
    float alpha = 0;
    float scale = 1;
    Easing easing = Easing::OutQuad;
    FIELDS(Transition, duration, alpha, scale, easing)
};

}  // namespace engine
