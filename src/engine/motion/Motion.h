#pragma once
#include "engine/animation/Animators.h"
#include "engine/paths/PathFinder.h"
#include "engine/tween/Tween.h"

namespace engine {

/// Everything that moves by itself, beside Core: animators, tweens and ways over the ground.
struct Motion {
    Installed<Animators> animators;
    Installed<Tweens> tweens;
    Installed<PathFinder> paths;
};

}  // namespace engine
