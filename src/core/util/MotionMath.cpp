/*
 * Supplies the arithmetic of movement: easing, clamping, rounding, random draws, and geometry in
 * the plane and in space. Angles come in and go out in degrees and are turned into radians just
 * before the trigonometry. The functions keep no state of their own, but FrameTime reads the
 * engine's frame clock and the random ones draw from the engine's generator. Several build on each
 * other, such as the point-to-line distance on the projection and the flat pivot rotation on
 * RotateVector2.
 */
#include "core/util/MotionMath.h"

#include <cmath>
#include <numeric>

#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"

namespace Runtime {

using engine::quat;
using engine::Random;
using engine::vec2;
using engine::vec3;

float MotionMath::FrameTime() { return engine::frameTime().delta; }

float MotionMath::LerpRate(float rate, float deltaTime) {
    // Computes (1 - rate) to the power of 60 × deltaTime, the part still left when `rate` is
    // covered in each sixtieth of a second. A rate of 0.1 over 1/30 second leaves 0.9 × 0.9 =
    // 0.81, so the motion doesn't depend on the frame rate.
    return std::exp2(std::log2(1 - glm::clamp(rate, 0.f, 1.f)) * 60 * deltaTime);
}

engine::Colour MotionMath::Between(const engine::Colour& from, const engine::Colour& to, float part) {
    return {Between(from.r, to.r, part), Between(from.g, to.g, part), Between(from.b, to.b, part),
            Between(from.a, to.a, part)};
}

quat MotionMath::Between(const quat& from, const quat& to, float part) {
    // The shorter way round.
    const quat near = glm::dot(from, to) < 0 ? -to : to;
    // A straight mix shortens the quaternion, so it has to be brought back to unit length to
    // remain a pure rotation.
    return glm::normalize(from * (1 - part) + near * part);
}

float MotionMath::Clamp(float value, float min, float max, bool clampMin, bool clampMax) {
    // Each bound counts only when its flag is set, and the lower one is tested first.
    if (clampMin && value < min) return min;
    return clampMax && value > max ? max : value;
}

float MotionMath::Approach(float from, float to, float amount) {
    // Stops at the target instead of passing it: from 1 to 2 by 5 gives 2. The amount must not be
    // negative, or the value moves away.
    return from < to ? std::min(from + amount, to) : std::max(from - amount, to);
}

float MotionMath::ClampAngle(float angle, float minimumAngle, float maximumAngle) {
    // Folds by one turn at most, so the angle should lie within 720 degrees of zero: 370 becomes
    // 10, but 800 only 440 before the clamp.
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return glm::clamp(angle, minimumAngle, maximumAngle);
}

float MotionMath::RoundToNearestHalf(float a) { return a - std::fmod(a, 0.5f); }

float MotionMath::RoundToDecimal(float value, int numberOfDecimals) {
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    if (numberOfDecimals < 1) return std::nearbyint(value);
    const float scale = 10 * float(numberOfDecimals);
    return std::nearbyint(value * scale) / scale;
}

float MotionMath::RoundToClosest(float value, std::span<const float> possibleValues, bool pickSmallestDistance) {
    if (possibleValues.empty()) return 0;
    float closest = possibleValues[0];
    for (const float candidate : possibleValues) {
        const float further = std::abs(candidate - value) - std::abs(closest - value);
        const bool isPreferred = pickSmallestDistance ? candidate < closest : candidate > closest;
        // The preference decides exact ties only: 1.5 between 1 and 2 gives 1 with
        // pickSmallestDistance and 2 without. For a negative value a tie keeps the candidate
        // listed first.
        if (further < 0 || (further == 0 && value >= 0 && isPreferred)) closest = candidate;
    }
    return closest;
}

int MotionMath::Sum(std::span<const int> thingsToAdd) {
    // The total is kept in an int, so it must fit one at every step. An empty list gives 0.
    return std::accumulate(thingsToAdd.begin(), thingsToAdd.end(), 0);
}

int MotionMath::RollADice(int numberOfSides) { return Random::range(1, numberOfSides + 1); }
bool MotionMath::Chance(int percent) { return percent >= Random::range(0, 100); }

vec2 MotionMath::RandomVector2(const vec2& min, const vec2& max) {
    // x is drawn before y, and RandomVector3 draws z last; another order would give other points
    // from the same random sequence.
    const float x = Random::range(min.x, max.x);
    return {x, Random::range(min.y, max.y)};
}
vec3 MotionMath::RandomVector3(const vec3& min, const vec3& max) {
    const vec2 flat = RandomVector2(min, max);
    return {flat, Random::range(min.z, max.z)};
}
vec2 MotionMath::RandomPointOnCircle(float circleRadius) {
    const vec2 point = Random::insideUnitCircle();
    const float distance = glm::length(point);
    // Stretches a point inside the circle out to its edge. Near the centre there is no usable
    // direction, so the division is avoided and the centre itself is returned.
    return distance > 1e-5f ? point / distance * circleRadius : vec2(0);
}
vec3 MotionMath::RandomPointOnSphere(float sphereRadius) { return Random::onUnitSphere() * sphereRadius; }

vec3 MotionMath::RotatePointAroundPivot(const vec3& point, const vec3& pivot, float angle) {
    // Works in the plane only: the result's z is 0, whatever depth the point and pivot had. The
    // overloads below keep depth.
    return {vec2(pivot) + RotateVector2(vec2(point - pivot), angle), 0};
}
vec3 MotionMath::RotatePointAroundPivot(const vec3& point, const vec3& pivot, const vec3& angles) {
    return RotatePointAroundPivot(point, pivot, engine::fromDegrees(angles));
}
vec3 MotionMath::RotatePointAroundPivot(const vec3& point, const vec3& pivot, const quat& rotation) {
    return pivot + rotation * (point - pivot);
}

vec2 MotionMath::RotateVector2(const vec2& vector, float angle) {
    // Returns the vector untouched, free of rounding. Otherwise 90 degrees turns (1, 0) into about
    // (0, 1).
    if (angle == 0) return vector;
    const float sine = std::sin(glm::radians(angle)), cosine = std::cos(glm::radians(angle));
    return {cosine * vector.x - sine * vector.y, sine * vector.x + cosine * vector.y};
}

float MotionMath::AngleBetween(const vec2& vectorA, const vec2& vectorB) {
    const float lengths = glm::length(vectorA) * glm::length(vectorB);
    if (lengths < 1e-15f) return 0;
    // Rounding can push the cosine slightly past 1, where acos gives NaN, hence the clamp.
    const float angle = glm::degrees(std::acos(glm::clamp(glm::dot(vectorA, vectorB) / lengths, -1.f, 1.f)));
    // acos alone reaches only 180. The sign of the cross product widens that to a full turn,
    // measured clockwise with y up: from (1, 0) to (0, 1) is 270.
    return vectorA.x * vectorB.y - vectorA.y * vectorB.x > 0 ? 360 - angle : angle;
}

float MotionMath::AngleDirection(const vec3& vectorA, const vec3& vectorB, const vec3& up) {
    // Only the sign tells the side; the size grows with the vectors' lengths and isn't an angle.
    // Swapping A and B flips the sign, and parallel vectors give 0.
    return glm::dot(glm::cross(vectorA, vectorB), up);
}

vec3 MotionMath::DirectionFromAngle(float angle, float additionalAngle) {
    const float radians = glm::radians(angle + additionalAngle);
    // 0 degrees points along z and 90 along x, in the ground plane.
    return {std::sin(radians), 0, std::cos(radians)};
}
vec3 MotionMath::DirectionFromAngle2D(float angle, float additionalAngle) {
    const float radians = glm::radians(angle + additionalAngle);
    // Here 0 degrees points along x and 90 along y, unlike the ground-plane form above.
    return {std::cos(radians), std::sin(radians), 0};
}

vec3 MotionMath::ProjectPointOnLine(const vec3& point, const vec3& lineStart, const vec3& lineEnd) {
    vec3 direction = lineEnd - lineStart;
    const float length = glm::length(direction);
    // A line without length is left undivided; the clamp below then keeps the result at lineStart.
    if (length > 1e-6f) direction /= length;
    // The clamp holds the result between the ends: on the line from (0, 0, 0) to (10, 0, 0) the
    // point (12, 3, 0) projects to (10, 0, 0).
    return lineStart + direction * glm::clamp(glm::dot(point - lineStart, direction), 0.f, length);
}
float MotionMath::DistanceBetweenPointAndLine(const vec3& point, const vec3& lineStart, const vec3& lineEnd) {
    // Past an end this measures to that end, so the same example gives about 3.61, not 3.
    return glm::distance(point, ProjectPointOnLine(point, lineStart, lineEnd));
}

}  // namespace Runtime
