#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Tween.h"

namespace engine {
class CanvasGroup;
}

namespace Runtime {

/// A place that a `RunningLight` passes: `<light-slot/>`.
class RunningLightSlot : public engine::Component {
public:
    void Clear();
    void PresentLightUp();   ///< and fades
    void PresentSelected();  ///< until it is cleared
    static void describe(engine::Fields<RunningLightSlot>& f);

private:
    engine::Ref<engine::CanvasGroup> _light;
    engine::Ref<engine::Object> _picture, _resultMarker;
    engine::Tween _fade;
};

/// A light that runs through a ring of slots, slows down and stops. It only shows a result: draw and grant first.
class RunningLight : public engine::Component {
public:
    int SlotCount() const { return int(_lightSlots.size()); }
    void Clear();
    engine::Task<> RunTo(int target, engine::Token token);  ///< the slot's place in the ring, from 0
    static void describe(engine::Fields<RunningLight>& f);

private:
    std::vector<engine::Ref<RunningLightSlot>> _lightSlots;
    float _spinTime = 3;
    float _maxSpeed = 20, _minSpeed = 4, _stopSpeed = 2;  ///< slots a second
    engine::Curve _customEaseCurve{{{0, 0}, {1, 1}}}, _finishEaseCurve{{{0, 0}, {1, 1}}};
};

}  // namespace Runtime
