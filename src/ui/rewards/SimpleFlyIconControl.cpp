/*
 * Flies one icon: it rests for stayTime, moves and shrinks or grows towards the target within a
 * second, tells the target and then asks to be hidden. Initialize has to store the data before
 * DidEnter starts the flight.
 */
#include "ui/rewards/SimpleFlyIconControl.h"

#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(SimpleFlyIconControl);

engine::Task<> SimpleFlyIconControl::Initialize(engine::Args args) {
    MemoryExtensions::BeginGet(args).Get(_data);
    object().setLocalScale(1);  // the last flight left it small
    return BaseControl::Initialize(args);
}

void SimpleFlyIconControl::DidEnter(engine::Args) {
    object().setPosition(_data->spawnPosition);
    run(FlyToTarget());
}

engine::Task<> SimpleFlyIconControl::FlyToTarget() {
    constexpr float SECONDS = 1;
    // Held by the coroutine itself, so a later Initialize that replaces _data can't change a
    // flight under way.
    const engine::Ref<SimpleFlyIconControlData> flight = _data;
    const engine::Token token = lifeCycleCts.token();
    co_await engine::delay(flight->stayTime, token);
    if (flight->target) {
        engine::tweenScale(&object(), flight->scaleTarget, SECONDS).token(token);
        co_await engine::tweenPosition(&object(), flight->target->Position(), SECONDS)
            .easing(engine::Easing::InBack)
            .token(token);
    }
    // Asked again, since the target may have gone during the flight.
    if (flight->target) {
        flight->target->Triggered(nullptr);
        flight->target->ToggleContainer(true);
    }
    flight->cleanAction(instanceId());
}

}  // namespace Runtime
