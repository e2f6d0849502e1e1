/*
 * Pins down the results of the number, motion and geometry helpers with small cases that can be
 * worked out by hand, and checks the random and digested strings. Motion is tested by running many
 * small steps and comparing where they end.
 */
#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"
#include "engine/frame/Core.h"

using namespace Runtime;
using engine::vec2;
using engine::vec3;

namespace {

TEST(MotionMath, ClosesGapsAtAnyFrameRate) {
    float quick = 0, slow = 0;
    // Both loops cover one second, in 60 steps or in 15 steps four times as long, and must end at
    // the same place. The factor is the share of the gap closed in a 60th of a second, so 10 * (1
    // - 0.9^60), about 9.98, is reached.
    for (int i = 0; i < 60; ++i) quick = MathHelper::Lerp(quick, 10, 0.1f, 1 / 60.f);
    for (int i = 0; i < 15; ++i) slow = MathHelper::Lerp(slow, 10, 0.1f, 4 / 60.f);
    EXPECT_NEAR(quick, slow, 1e-3f);
    EXPECT_NEAR(quick, 10 * (1 - std::pow(0.9f, 60.f)), 1e-3f);
    const auto half = MathHelper::Lerp(engine::Colour{1, 1, 1, 1}, {0, 0, 0, 1}, 0.5f, 1 / 60.f);
    EXPECT_NEAR(half.g, 0.5f, 1e-5f);

    engine::Core core;
    vec2 place(0), velocity(0);
    for (int i = 0; i < 600; ++i) {
        core.step();
        // The spring updates place and velocity in place, so both have to be carried from step to
        // step; 600 steps make ten seconds.
        MathHelper::Spring(place, vec2(3, 4), velocity, 0.7f, 2, 0.9f, 1 / 60.f);
    }
    EXPECT_NEAR(glm::distance(place, vec2(3, 4)), 0, 1e-2f);
}

TEST(MotionMath, Numbers) {
    EXPECT_EQ(MathHelper::Approach(5, 0, 2), 3);
    // A step longer than the gap stops at the goal: 1 goes to 0, not to -1.
    EXPECT_EQ(MathHelper::Approach(1, 0, 2), 0);
    // The two flags switch the lower and the upper bound; with the upper one off, 9 passes the
    // limit of 5.
    EXPECT_EQ(MathHelper::Clamp(9, 0, 5, true, false), 9);
    EXPECT_EQ(MathHelper::Remap(5, 0, 10, 100, 200), 150);
    EXPECT_EQ(MathHelper::ClampAngle(370, -90, 90), 10);
    EXPECT_EQ(MathHelper::RoundToNearestHalf(-1.7f), -1.5f);
    const float values[] = {4, 2};
    // 3 lies equally far from 4 and 2, so the flag settles the tie. An empty list gives 0.
    EXPECT_EQ(MathHelper::RoundToClosest(3, values), 4);
    EXPECT_EQ(MathHelper::RoundToClosest(3, values, true), 2);
    EXPECT_EQ(MathHelper::RoundToClosest(3, {}), 0);
    EXPECT_TRUE(MathHelper::Chance(100));
}

TEST(MotionMath, Geometry) {
    // The angle is counted clockwise with y upwards, from 0 to 360, so a quarter turn the other
    // way is 270.
    EXPECT_NEAR(MathHelper::AngleBetween({1, 0}, {0, -1}), 90, 1e-3f);
    EXPECT_NEAR(MathHelper::AngleBetween({1, 0}, {0, 1}), 270, 1e-3f);
    // The turn is anticlockwise and flat: the offset (1, 0) becomes (0, 1), and the point's z of 9
    // is dropped.
    const vec3 turned = MathHelper::RotatePointAroundPivot({2, 1, 9}, {1, 1, 0}, 90);
    EXPECT_NEAR(glm::distance(turned, vec3(1, 2, 0)), 0, 1e-5f);
    // The line ends at its two points: the foot of (9, 5) would be at x = 9, but it is held to the
    // end at 4.
    EXPECT_EQ(MathHelper::ProjectPointOnLine({9, 5, 0}, {0, 0, 0}, {4, 0, 0}), vec3(4, 0, 0));
    EXPECT_EQ(MathHelper::DistanceBetweenPointAndLine({2, 3, 0}, {0, 0, 0}, {4, 0, 0}), 3);
    EXPECT_NEAR(glm::length(MathHelper::RandomPointOnCircle(3)), 3, 1e-4f);
}

TEST(Nonces, AreRandomAndDigested) {
    const std::string nonce = StringExtensions::GenerateRandomString(32);
    EXPECT_EQ(nonce.size(), 32u);
    EXPECT_NE(nonce, StringExtensions::GenerateRandomString(32));
    EXPECT_THROW(StringExtensions::GenerateRandomString(0), std::invalid_argument);
    EXPECT_EQ(StringExtensions::GenerateSHA256NonceFromRawNonce("abc"),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace
