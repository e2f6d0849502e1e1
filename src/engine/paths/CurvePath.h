#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"

namespace engine {

/// What lies beyond the end of a path.
ENUM(PathEnd, int32_t,
     Loop,     // its start
     Reverse,  // the way back
     Stop)     // nothing

/// A smooth line through points: rails for cars, runners and travel tools. Distances run along it from its start.
class CurvePath : public Component {
public:
    std::vector<vec3> points;  ///< in the object's own space
    bool closed = false;       ///< the last point leads back to the first

    float length() const;
    vec3 pointAt(float distance, PathEnd end = PathEnd::Loop) const;
    vec3 directionAt(float distance, PathEnd end = PathEnd::Loop) const;
    quat rotationAt(float distance, PathEnd end = PathEnd::Loop) const;  ///< looks along the direction
    /// Leads to the same point. A number that grew for days would be too rough for the small steps of a frame.
    float withoutRounds(float distance, PathEnd end) const;
    float nearestDistance(const vec3& position) const;
    vec3 nearestPoint(const vec3& position) const;

    FIELDS(CurvePath, points, closed)

private:
    struct Sample {
        vec3 point;
        float distance;
    };
    const std::vector<Sample>& samples() const;
    size_t pieceAt(float distance) const;  ///< the sample at its end
    float within(float distance, PathEnd end) const;

    mutable std::vector<Sample> samples_;  // in the world
    mutable uint32_t version_ = 0;         // of the object's place they were made for
};

/// A rotation that looks along a direction.
quat lookAlong(const vec3& direction, const vec3& up = Up);

}  // namespace engine
