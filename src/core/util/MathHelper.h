#pragma once
#include <span>

#include "core/util/MotionMath.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// Amounts of any size times fractional factors, in fixed point, with a chosen rounding. The single-precision forms
/// carry the factor's own error on purpose: balance values were set with it.
struct MathHelper : MotionMath {
    /// To the nearest whole number, halves up.
    static engine::BigInt Multiply(const engine::BigInt& a, double b);
    static engine::BigInt Multiply(const engine::BigInt& a, float b);
    /// Up from a fraction of 0.1 on.
    static engine::BigInt MultiplyCeil(const engine::BigInt& a, float b);
    static engine::BigInt MultiplyCeil(const engine::BigInt& a, double b);
    /// Down, but never the same amount again unless the factor is 1.
    static engine::BigInt MultiplyFloor(const engine::BigInt& a, float b);
    static engine::BigInt MultiplyFloor(const engine::BigInt& a, double b);
    static engine::BigInt Divide(const engine::BigInt& a, const engine::BigInt& b) { return a / b; }

    /// An index, drawn by the weights. There must be at least one.
    static int RandomChoiceFollowingDistribution(std::span<const float> probabilities);

    /// Toward zero; values that an int can't hold end at its limits, and what is no number gives 0.
    static int Truncate(float value);
};

}  // namespace Runtime
