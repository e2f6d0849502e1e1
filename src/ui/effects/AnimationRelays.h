#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

// Pass a moment of a clip on to whatever their template wires to them.

class ShootLoopAnimator : public engine::Component {
public:
    engine::Event<> _shootingAction;
    void Shooting() { _shootingAction(); }

    FIELDS(ShootLoopAnimator, _shootingAction)
    CALLS(ShootLoopAnimator, Shooting)
};

class UnderSeaPrepareAnimator : public engine::Component {
public:
    engine::Event<> _finishEvent;
    void Finish() { _finishEvent(); }

    FIELDS(UnderSeaPrepareAnimator, _finishEvent)
    CALLS(UnderSeaPrepareAnimator, Finish)
};

}  // namespace Runtime
