#pragma once
#include "engine/paths/CurvePath.h"

namespace Runtime {

/// A stretch of a curve that somebody follows: cars, ships, passers-by, travel tools, flying pets.
class CurveTrip {
public:
    CurveTrip() = default;
    /// Between the points of the curve that are nearest to two places. An end that lies behind is reached by going
    /// round.
    CurveTrip(engine::Ref<engine::CurvePath> curve, const engine::vec3& from, const engine::vec3& to,
              float nearness = 0.2f);

    explicit operator bool() const { return bool(_curve); }
    /// Goes on, never beyond the end, however long the frame took. False, without a move, once it has arrived.
    bool Advance(float step);
    engine::vec3 Position() const { return _curve->pointAt(_distanceTravelled, engine::PathEnd::Stop); }
    engine::vec3 Direction() const { return _curve->directionAt(_distanceTravelled, engine::PathEnd::Stop); }
    engine::quat Rotation() const { return engine::lookAlong(Direction()); }

private:
    engine::Ref<engine::CurvePath> _curve;
    float _distanceTravelled = 0;
    float _left = 0;
    float _nearness = 0;  ///< so near to the end counts as there
};

}  // namespace Runtime
