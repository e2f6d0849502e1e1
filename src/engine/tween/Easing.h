#pragma once
#include "engine/reflect/Enum.h"

namespace engine {

/// How a change spreads over its time. "Back" overshoots a little.
ENUM(Easing, int32_t, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
     InBack, OutBack, InOutBack)

/// The part of the way that is done after the part `time` of the duration; 0 gives 0 and 1 gives 1.
float ease(Easing easing, float time);

}  // namespace engine
