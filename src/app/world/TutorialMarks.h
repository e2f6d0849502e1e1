#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// On parts of a tutorial's overlay that keep taps from the world.
class TutorialBlock : public engine::Component {
public:
    FIELDS(TutorialBlock)
};

/// On the hole of such an overlay: taps go through it.
class TutorialMask : public engine::Component {
public:
    FIELDS(TutorialMask)
};

}  // namespace Runtime
