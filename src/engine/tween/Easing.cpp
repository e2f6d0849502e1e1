#include "engine/tween/Easing.h"

#include <cmath>

namespace engine {
namespace {

constexpr float HalfPi = 1.57079632679f;
constexpr float Overshoot = 1.70158f;

float inBack(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }

/// The first half of an in-out easing is the "in" one at half size, the second half its mirror.
template <class In>
float inOut(In in, float t) {
    return t < 0.5f ? in(t * 2) / 2 : 1 - in(2 - t * 2) / 2;
}

}  // namespace

float ease(Easing easing, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    const float rest = 1 - t;
    switch (easing) {
        case Easing::Linear:
            return t;
        case Easing::InSine:
            return 1 - std::cos(t * HalfPi);
        case Easing::OutSine:
            return std::sin(t * HalfPi);
        case Easing::InOutSine:
            return (1 - std::cos(t * 2 * HalfPi)) / 2;
        case Easing::InQuad:
            return t * t;
        case Easing::OutQuad:
            return 1 - rest * rest;
        case Easing::InOutQuad:
            return inOut([](float x) { return x * x; }, t);
        case Easing::InCubic:
            return t * t * t;
        case Easing::OutCubic:
            return 1 - rest * rest * rest;
        case Easing::InOutCubic:
            return inOut([](float x) { return x * x * x; }, t);
        case Easing::InBack:
            return inBack(t);
        case Easing::OutBack:
            return 1 - inBack(rest);
        case Easing::InOutBack: {
            // Half the size would halve the overshoot as well, hence the larger one.
            constexpr float more = Overshoot * 1.525f;
            return inOut([](float x) { return x * x * ((more + 1) * x - more); }, t);
        }
    }
    return t;
}

}  // namespace engine
