/*
 * Pins down the arithmetic that other code relies on: whole numbers of any size, seeded random
 * numbers and rounding. BigInt is tried around the edges of 64 bits and far beyond them, where its
 * results must agree with those of small values. The random tests fix both the range and the exact
 * sequence of a seed.
 */
#include <gtest/gtest.h>

#include "engine/number/BigInt.h"
#include "engine/number/Random.h"
#include "engine/number/Round.h"

using namespace engine;

namespace {

TEST(BigInt, KeepsExactValuesBeyond64Bits) {
    // A one, 2039 zeros and a seven: 2041 digits.
    const BigInt huge = BigInt::pow(10, 2040) + 7;
    EXPECT_EQ(huge.toString().size(), 2041u);
    EXPECT_EQ(BigInt::parse(huge.toString()), huge);
    EXPECT_EQ(BigInt::parse("-" + huge.toString()), -huge);
    EXPECT_EQ(huge - BigInt::pow(10, 2040), 7);
    EXPECT_EQ(huge % 10, 7);
    EXPECT_EQ(-huge / huge, -1);
    EXPECT_LT(-huge, 0);
    const BigInt lowest = std::numeric_limits<int64_t>::min();
    // The result 2^63 is one more than a signed 64-bit number can hold, so the division has to
    // grow instead of wrapping.
    EXPECT_EQ(lowest / -1, BigInt::pow(2, 63));
    EXPECT_EQ(-(-lowest), lowest);
    EXPECT_EQ(BigInt(UINT64_MAX).toString(), "18446744073709551615");
}

TEST(BigInt, DividesTowardZeroAndNarrowsToTheLimits) {
    // The quotient drops its fraction and the remainder takes the sign of the dividend: -3 * 2 +
    // -1 = -7.
    EXPECT_EQ(BigInt(-7) / 2, -3);
    EXPECT_EQ(BigInt(-7) % 2, -1);
    EXPECT_THROW(BigInt(1) / 0, std::domain_error);
    EXPECT_THROW(BigInt::pow(10, 30) % 0, std::domain_error);
    EXPECT_EQ(BigInt(-2.9), -2);
    EXPECT_EQ(BigInt(1e25f).toFloat(), 1e25f);
    EXPECT_EQ(BigInt(-1e25).toDouble(), -1e25);
    EXPECT_THROW(BigInt(double(INFINITY)), std::domain_error);
    // Numbers too large for the target stop at its limit and don't wrap around.
    EXPECT_EQ(BigInt::pow(10, 30).toInt32(), INT32_MAX);
    EXPECT_EQ((-BigInt::pow(10, 30)).toInt64(), INT64_MIN);
}

TEST(BigInt, ReadsDecimalDigitsOnly) {
    EXPECT_EQ(BigInt::parse("010"), 10);
    EXPECT_EQ(BigInt::parse("0000000000000000000000000000000012"), 12);
    // Besides digits, only a single leading minus is accepted.
    for (const char* bad : {"", "-", "+1", "0x1f", "1.5", "1e3", " 1", "--1"}) EXPECT_FALSE(BigInt::parse(bad)) << bad;
}

TEST(Random, ReachesBothEndsWhereItShould) {
    SeededRandom random(5);
    // Both start outside the possible results, so they must be replaced by drawn numbers.
    int lowest = 9, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        // Whole numbers leave out the upper end, so this draws 1 to 3, while fractions may reach
        // both ends.
        const int drawn = random.range(1, 4);
        lowest = std::min(lowest, drawn);
        highest = std::max(highest, drawn);
        const float part = random.range(2.f, 3.f);
        EXPECT_TRUE(part >= 2 && part <= 3);
    }
    EXPECT_EQ(lowest, 1);
    EXPECT_EQ(highest, 3);
    EXPECT_EQ(random.range(6, 6), 6);
}

TEST(Random, ASeedGivesTheSameNumbersForEver) {
    // The second number depends on the first having been drawn, so the order of these calls
    // matters as well.
    SeededRandom random(stableHash("table 7"));
    EXPECT_EQ(random.range(0, 1000000), 923212);
    EXPECT_EQ(random.range(0.f, 1.f), 0.19529308f);
}

TEST(Round, TakesHalvesToTheEvenNeighbour) {
    EXPECT_EQ(roundEven(2.5), 2);
    EXPECT_EQ(roundEven(3.5f), 4);
    // 0.125 is exact in binary and therefore a true half, which goes to the even 0.12.
    EXPECT_EQ(roundEven(0.125, 2), 0.12);
}

}  // namespace
