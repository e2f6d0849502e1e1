/*
 * Runs a particle effect through frames of the core and counts the living particles after each
 * stretch of time. The effect bursts once into 5 particles that each live half a second, so the
 * counts follow from the elapsed time alone. Reading a Span from text is checked at the end.
 */
#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/render/Particles.h"
#include "engine/render/WorldRenderer.h"

using namespace engine;

namespace {

struct ParticlesTest : testing::Test {
    Core core;
    Ref<Object> object = scene().create("effect");
    Ref<Particles> particles = object->add<Particles>();
    int ends = 0;

    ParticlesTest() {
        // Nothing is drawn here, so the fixture moves the renderers on itself, once in the draw
        // phase of each frame.
        core.frames->add(Phase::Draw, [] { Renderer::advanceAll(frameTime().delta); });
        particles->burst = 5;
        particles->duration = 0.1f;
        particles->startLifetime = {0.5f, 0.5f};
        particles->stopped.add([this] { ++ends; });
    }
};

}  // namespace

TEST_F(ParticlesTest, PlayWhenEnabledFromWhereTheyWerePutAndTellTheEndOnce) {
    scene().add(*object);
    EXPECT_EQ(particles->count(), 0u) << "nothing may begin before whoever rented the effect has placed it";
    core.run(0.2f);
    EXPECT_EQ(particles->count(), 5u);
    EXPECT_EQ(ends, 0);
    // Another second outlasts the half second of life, so none are left and the end has been told
    // exactly once.
    core.run(1);
    EXPECT_EQ(particles->count(), 0u);
    EXPECT_EQ(ends, 1);

    object->setActive(false);
    object->setActive(true);
    core.run(0.2f);
    EXPECT_EQ(particles->count(), 5u) << "off and on plays again";
}

TEST_F(ParticlesTest, StopLetsLivingOnesGoOnAndPlayBeginsAnewInTheSameFrame) {
    // Looping keeps the effect from ending by itself, so it is stop() that is being tried.
    particles->loop = true;
    scene().add(*object);
    core.step();
    particles->stop();
    core.run(0.1f);
    EXPECT_EQ(particles->count(), 5u);
    // Unlike stop(), clear() removes the living ones at once.
    particles->clear();
    EXPECT_EQ(particles->count(), 0u);
    particles->play();
    core.step();
    EXPECT_EQ(particles->count(), 5u);

    // At ten times the speed, 0.1 seconds count as 1, more than the half second a particle lives.
    particles->simulationSpeed = 10;
    particles->stop();
    core.run(0.1f);
    EXPECT_EQ(particles->count(), 0u);
}

TEST(Span, ReadsOneOrTwoNumbers) {
    Span span;
    EXPECT_TRUE(fromText("0.6 to 1.5", span));
    EXPECT_EQ(span, (Span{0.6f, 1.5f}));
    EXPECT_TRUE(fromText("2", span));
    EXPECT_EQ(span, (Span{2, 2}));
    EXPECT_FALSE(fromText("1 to", span));
    EXPECT_FALSE(fromText("many", span));
    // The two failed readings left the earlier value untouched.
    EXPECT_EQ(span, (Span{2, 2}));
    Span again;
    EXPECT_TRUE(fromText(toText(Span{0.25f, 3}), again));
    EXPECT_EQ(again, (Span{0.25f, 3}));
}
