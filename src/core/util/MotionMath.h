#pragma once
#include <span>
#include <type_traits>

#include "engine/base/Math.h"

namespace Runtime {

/// Movement and geometry in single precision; angles are degrees. Reached as MathHelper.
struct MotionMath {
    /// What is left of a gap after `deltaTime` seconds when `rate` of it closes every 1/60 s.
    static float LerpRate(float rate, float deltaTime);
    /// Toward the target, the same way at every frame rate. For numbers and vectors, colours and rotations.
    template <class Value>
    static Value Lerp(const Value& value, const std::type_identity_t<Value>& target, float rate, float deltaTime) {
        return deltaTime == 0 ? value : Between(target, value, glm::clamp(LerpRate(rate, deltaTime), 0.f, 1.f));
    }

    /// The velocity of something on a spring after one step.
    template <class Value>
    static Value SpringVelocity(const Value& current, const Value& target, const Value& velocity, float damping,
                                float frequency, float deltaTime) {
        const float omega = 2 * glm::pi<float>() * frequency;
        return velocity + omega * omega * deltaTime * (target - current) - 2 * omega * deltaTime * damping * velocity;
    }
    /// Moves the value one step. `speed` says how much of each change of velocity is taken over.
    template <class Value>
    static void Spring(Value& current, const Value& target, Value& velocity, float damping, float frequency,
                       float speed, float deltaTime) {
        const Value next = SpringVelocity(current, target, velocity, damping, frequency, deltaTime);
        velocity = FrameTime() == 0 ? next : Lerp(velocity, next, speed, FrameTime());
        current += velocity * deltaTime;
    }

    static float Clamp(float value, float min, float max, bool clampMin, bool clampMax);
    static float Approach(float from, float to, float amount);  ///< not past it
    static float Remap(float x, float A, float B, float C, float D) { return (x - A) / (B - A) * (D - C) + C; }
    static float ClampAngle(float angle, float minimumAngle, float maximumAngle);
    static float RoundToNearestHalf(float a);  ///< toward zero
    static float RoundToDecimal(float value, int numberOfDecimals);
    /// The nearest candidate; 0 when there is none.
    static float RoundToClosest(float value, std::span<const float> possibleValues, bool pickSmallestDistance = false);
    static int Sum(std::span<const int> thingsToAdd);

    static engine::vec2 Vector3ToVector2(const engine::vec3& v) { return {v.x, v.y}; }
    static engine::vec3 Vector2ToVector3(const engine::vec2& v, float newZValue = 0) { return {v, newZValue}; }
    static engine::vec3 RoundVector3(const engine::vec3& v) { return glm::roundEven(v); }

    static int RollADice(int numberOfSides);  ///< from 1
    static bool Chance(int percent);
    static engine::vec2 RandomVector2(const engine::vec2& min, const engine::vec2& max);
    static engine::vec3 RandomVector3(const engine::vec3& min, const engine::vec3& max);
    static engine::vec2 RandomPointOnCircle(float circleRadius);
    static engine::vec3 RandomPointOnSphere(float sphereRadius);

    static engine::vec3 RotatePointAroundPivot(const engine::vec3& point, const engine::vec3& pivot, float angle);
    static engine::vec3 RotatePointAroundPivot(const engine::vec3& point, const engine::vec3& pivot,
                                               const engine::vec3& angles);
    static engine::vec3 RotatePointAroundPivot(const engine::vec3& point, const engine::vec3& pivot,
                                               const engine::quat& rotation);
    static engine::vec2 RotateVector2(const engine::vec2& vector, float angle);
    static float AngleBetween(const engine::vec2& vectorA, const engine::vec2& vectorB);  ///< clockwise, 0 to 360
    static float AngleDirection(const engine::vec3& vectorA, const engine::vec3& vectorB, const engine::vec3& up);
    static engine::vec3 DirectionFromAngle(float angle, float additionalAngle = 0);    ///< on the ground
    static engine::vec3 DirectionFromAngle2D(float angle, float additionalAngle = 0);  ///< on the screen

    static engine::vec3 ProjectPointOnLine(const engine::vec3& point, const engine::vec3& lineStart,
                                           const engine::vec3& lineEnd);
    static float DistanceBetweenPointAndLine(const engine::vec3& point, const engine::vec3& lineStart,
                                             const engine::vec3& lineEnd);

private:
    template <class Value>
    static Value Between(const Value& from, const Value& to, float part) {
        return from + (to - from) * part;
    }
    static engine::Colour Between(const engine::Colour& from, const engine::Colour& to, float part);
    static engine::quat Between(const engine::quat& from, const engine::quat& to, float part);
    static float FrameTime();
};

}  // namespace Runtime
