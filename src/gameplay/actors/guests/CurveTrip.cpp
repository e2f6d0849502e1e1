#include "gameplay/actors/guests/CurveTrip.h"

namespace Runtime {

CurveTrip::CurveTrip(engine::Ref<engine::CurvePath> curve, const engine::vec3& from, const engine::vec3& to,
                     float nearness)
    : _curve(std::move(curve)), _distanceTravelled(_curve->nearestDistance(from)), _nearness(nearness) {
    _left = _curve->nearestDistance(to) - _distanceTravelled;
    if (_left < -nearness) _left += _curve->length();
}

bool CurveTrip::Advance(float step) {
    if (_left <= _nearness) return false;
    step = std::min(step, _left);
    _left -= step;
    _distanceTravelled += step;
    // Rounding must not throw one who stops at the very end back to the start.
    if (_distanceTravelled > _curve->length() + 0.001f) _distanceTravelled -= _curve->length();
    return true;
}

}  // namespace Runtime
