/*
 * Runs a light around a ring of slots and stops it at a given one. RunTo first spins for
 * _spinTime, going from _maxSpeed to _minSpeed, then slows towards _stopSpeed until the target is
 * lit and presents it as the result. It needs at least one slot, since positions are taken modulo
 * their count.
 */
#include "ui/effects/RunningLight.h"

#include <algorithm>
#include <cmath>

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "engine/task/Scheduler.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"

namespace Runtime {

COMPONENT(RunningLightSlot);
COMPONENT(RunningLight);

void RunningLightSlot::describe(engine::Fields<RunningLightSlot>& f) {
    FIELD_LIST(RunningLightSlot, _light, _picture, _resultMarker)
}

void RunningLightSlot::Clear() {
    _fade.kill();
    _light->setAlpha(0);
    _resultMarker->setActive(false);
}

void RunningLightSlot::PresentLightUp() {
    // A fade still running from the last pass would go on dimming the light set here.
    _fade.kill();
    _light->setAlpha(1);
    _fade = engine::tweenAlpha(_light, 0, 0.6f);
}

void RunningLightSlot::PresentSelected() {
    Clear();
    _resultMarker->setActive(true);
    engine::punchScale(_picture, {0.3f, 0.3f, 0}, 0.4f);
    run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
}

void RunningLight::describe(engine::Fields<RunningLight>& f) {
    FIELD_LIST(RunningLight, _lightSlots, _spinTime, _maxSpeed, _minSpeed, _stopSpeed, _customEaseCurve,
               _finishEaseCurve)
}

void RunningLight::Clear() {
    for (const engine::Ref<RunningLightSlot>& slot : _lightSlots) slot->Clear();
}

engine::Task<> RunningLight::RunTo(int target, engine::Token token) {
    const int count = SlotCount();
    float position = 0;
    int lit = -1;
    const auto step = [&](float from, float to, const engine::Curve& curve, float progress, bool isLouder) {
        const float speed = std::lerp(from, to, std::clamp(curve.evaluate(std::min(progress, 1.f)), 0.f, 1.f));
        // At 30 slots a second a frame of 0.1 seconds would move 3 slots, but it is cut to 1, so
        // the second loop can't miss its target.
        position += std::min(speed * engine::frameTime().delta, 1.f);  // a slow frame must not jump the target
        const int slot = int(position) % count;
        // Several frames can fall on the same slot; it flashes and sounds only on entry.
        if (slot == std::exchange(lit, slot)) return;
        _lightSlots[size_t(slot)]->PresentLightUp();
        run(Get<AudioManager>().PlaySfx(SoundIds::LUCKYWHEEL_SOUND, AudioEnvironmentType::None,
                                        0.3f + (isLouder ? 0.7f * float(slot) / float(count) : 0)));
    };

    Clear();
    for (float time = 0; time < _spinTime; time += engine::frameTime().delta) {
        step(_maxSpeed, _minSpeed, _customEaseCurve, time / _spinTime, false);
        co_await engine::nextFrame(token);
    }
    target = std::clamp(target, 0, count - 1);
    // The way left at the average of both speeds. With 12 slots, slot 10 lit and target 3 it is 5
    // slots, and at speeds 4 and 1 that takes 5 * 2 / 5 = 2 seconds. Adding count keeps the
    // difference from going negative.
    const float rest = std::max(float((count - lit + target) % count) * 2 / (_minSpeed + _stopSpeed), 0.01f);
    float time = 0;
    // Ends by slot and not by time: if the curve makes it slower than reckoned, progress stays at
    // 1 and the light moves on until it arrives.
    while (lit != target) {
        step(_minSpeed, _stopSpeed, _finishEaseCurve, time / rest, true);
        time += engine::frameTime().delta;
        co_await engine::nextFrame(token);
    }
    _lightSlots[size_t(target)]->PresentSelected();
}

}  // namespace Runtime
