/*
 * Multiplies big integers by fractional factors by scaling the factor to a whole number,
 * multiplying, and dividing the scale out again. Multiply and MultiplyCeil share FixedPoint and
 * differ in scale and rounding threshold, while MultiplyFloor goes through Floor. The weighted
 * draw and Truncate stand apart from this.
 */
#include "core/util/MathHelper.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>
#include <vector>

#include "engine/number/Random.h"

namespace Runtime {
namespace {

using engine::BigInt;

BigInt FixedPoint(const BigInt& a, const BigInt& factor, int64_t scale, int64_t roundUpFrom) {
    BigInt product = a * factor;
    const BigInt rest = product % scale;
    // Tops the product up to the next multiple of the scale, so the division comes out even. For 5
    // times 0.5 the rest is 500000000, which meets Multiply's threshold, and the result is 3.
    if (rest >= roundUpFrom) product += BigInt(scale) - rest;
    return product / scale;
}

template <class Factor>
BigInt Floor(const BigInt& a, Factor b) {
    if (b == Factor(1)) return a;
    const BigInt result = a * BigInt(b * Factor(1000000000)) / 1000000000;
    // 10 times 1.25 gives 12 and returns here. 3 times 1.1 is cut back to 3, so the step below
    // makes it 4.
    if (result != a) return result;
    return b > Factor(1) ? a + 1 : a - 1;
}

}  // namespace

BigInt MathHelper::Multiply(const BigInt& a, double b) {
    return FixedPoint(a, BigInt(b * 1000000000.0), 1000000000, 500000000);
}
BigInt MathHelper::Multiply(const BigInt& a, float b) {
    // The product is formed in float: 1.1f gives 1100000000, where a double product would give
    // 1100000023.
    return FixedPoint(a, BigInt(b * 1000000000.f), 1000000000, 500000000);
}
BigInt MathHelper::MultiplyCeil(const BigInt& a, float b) { return FixedPoint(a, BigInt(b * 100000.f), 100000, 10000); }
BigInt MathHelper::MultiplyCeil(const BigInt& a, double b) {
    return FixedPoint(a, BigInt(b * 1000000000.0), 1000000000, 100000000);
}
BigInt MathHelper::MultiplyFloor(const BigInt& a, float b) { return Floor(a, b); }
BigInt MathHelper::MultiplyFloor(const BigInt& a, double b) { return Floor(a, b); }

int MathHelper::RandomChoiceFollowingDistribution(std::span<const float> probabilities) {
    if (probabilities.empty()) throw std::invalid_argument("a draw needs at least one weight");
    std::vector<float> sums;
    float sum = 0;
    // Running totals must not fall, as the binary search needs them sorted, so weights can't be
    // negative. They needn't add up to 1.
    for (float weight : probabilities) sums.push_back(sum += weight);
    const float drawn = engine::Random::range(0.f, sum);
    // The first sum above the drawn number; a weight of 0 is never drawn.
    const auto found = std::upper_bound(sums.begin(), sums.end(), drawn);
    if (found != sums.end()) return int(found - sums.begin());
    // Reached when the draw equals the total. The first index that reaches the total skips
    // trailing zero weights: 0.5, 0.5, 0 gives 1.
    return int(std::lower_bound(sums.begin(), sums.end(), sum) - sums.begin());
}

int MathHelper::Truncate(float value) {
    if (std::isnan(value)) return 0;
    // The limits are tested before the cast, because converting a float that an int can't hold is
    // undefined. 2147483648 is a power of two and exact as a float; the largest int isn't.
    if (value >= 2147483648.f) return std::numeric_limits<int>::max();
    if (value <= -2147483648.f) return std::numeric_limits<int>::min();
    return int(value);
}

}  // namespace Runtime
