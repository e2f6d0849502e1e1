/*
 * Runs tweens with exact time steps and compares the values they write. The fixture's to() moves
 * the member `value` in a straight line, so the expected numbers follow from the share of time
 * that has passed. Other tests move the scale or position of an object. How a tween ends, by
 * completion, kill, token or lost target, is seen from its callback and from the task that waits
 * for it.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/frame/Core.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/tween/TweenAnimation.h"

using namespace engine;

namespace {

struct TweenTest : testing::Test {
    // The members depend on this order: the tweens and the scene that holds the object need a
    // running core.
    Core core;
    Installed<Tweens> tweens;
    float value = 0;
    Ref<Object> object = scene().create("thing", &scene().root());

    Tween to(float end, float seconds) {
        return tween([this] { return value; }, [this](float v) { value = v; }, end, seconds).easing(Easing::Linear);
    }
};

TEST_F(TweenTest, EndsExactlyThenCallsBackThenResumesAwaiting) {
    std::string order;
    run([&]() -> Task<> {
        // The callback notes 'e' only if the value has already reached its end exactly; the
        // waiting routine follows with 'w'.
        co_await to(0.1f, 1).delay(0.5f).onComplete([&] { order += value == 0.1f ? 'e' : '?'; });
        order += 'w';
    });
    core.step(0.25f);
    // Of the next 0.75 seconds the delay takes 0.25, which leaves half the way from 5 to 0.1: 5 -
    // 4.9 / 2 = 2.55. Had the start been read earlier, it would be 0.
    value = 5;  // read when the delay is over
    core.step(0.75f);
    EXPECT_NEAR(value, 2.55f, 1e-5f);
    core.step(0.7f);
    EXPECT_EQ(order, "ew");
    EXPECT_EQ(value, 0.1f);
    EXPECT_EQ(tweens->running(), 0u);
}

TEST_F(TweenTest, ADurationOfZeroEndsInTheNextStep) {
    Tween tween = to(3, 0);
    EXPECT_EQ(value, 0);
    core.step();
    EXPECT_EQ(value, 3);
    // Killing a tween that has already ended must be allowed.
    tween.kill();
}

TEST_F(TweenTest, KillingLeavesTheValueAndCancelsTheWait) {
    bool completed = false;
    Tween tween = to(1, 1).onComplete([&] { completed = true; });
    Task<> wait = tween;
    core.step(0.25f);
    tween.kill();
    // Enough time for the tween to finish had it not been killed. The value must stay at 0.25.
    core.step(2);
    EXPECT_EQ(value, 0.25f);
    EXPECT_FALSE(completed);
    EXPECT_EQ(wait.status(), TaskStatus::Cancelled);
}

TEST_F(TweenTest, EndsWithItsTokenOrItsTarget) {
    CancelSource source;
    Task<> first = to(1, 1).token(source.token());
    Task<> second = tweenScale(object, 2, 1);
    // Both ends come before the first step, so the value must not move at all.
    source.cancel();
    scene().destroy(*object);
    core.step(0.1f);
    core.step(0.1f);
    EXPECT_EQ(value, 0);
    EXPECT_EQ(first.status(), TaskStatus::Cancelled);
    EXPECT_EQ(second.status(), TaskStatus::Cancelled);
}

TEST_F(TweenTest, SeveralAreAwaitedTogether) {
    bool over = false;
    run([&]() -> Task<> {
        co_await whenAll(to(1, 0.5f), tweenScale(object, 2, 1));
        over = true;
    });
    core.step(0.5f);
    // The shorter tween is through, the longer one is halfway.
    EXPECT_FALSE(over);
    core.step(0.5f);
    EXPECT_TRUE(over);
}

TEST_F(TweenTest, RunsBackAndForthWithoutEnd) {
    to(1, 1).backAndForth();
    // There and back takes 2 seconds. 1001.25 seconds are 500 rounds and 1.25 seconds, so it is on
    // its way back at 0.75. One second later it is rising again at 0.25. The long run would show
    // errors that add up.
    core.run(1001.25f, 0.25f);
    EXPECT_NEAR(value, 0.75f, 1e-4f);
    core.step(1);
    EXPECT_NEAR(value, 0.25f, 1e-4f);
}

TEST_F(TweenTest, OverlappingPunchesEndWhereTheyBegan) {
    object->setLocalScale(1.3f);
    punchScale(object, vec3(0.2f), 0.3f);
    core.step(0.1f);
    EXPECT_NEAR(object->localScale().x, 1.5f, 1e-4f);
    // The second punch starts at 1.5, the peak of the first. It has to return to the 1.3 from
    // before both, or the object would grow with each overlap.
    punchScale(object, vec3(0.2f), 0.3f);
    core.run(1);
    EXPECT_NEAR(object->localScale().x, 1.3f, 1e-5f);
    EXPECT_EQ(tweens->running(), 0u);
}

TEST_F(TweenTest, ABadCallbackEndsOnlyItsOwnTween) {
    const int troubles = log::troubles();
    const log::Sink sink = log::setSink([](auto...) {});
    // Started before the good tween, so the test also shows that an exception doesn't keep later
    // ones from their step.
    tween([] { return 0.f; }, [](float) { throw std::runtime_error("no"); }, 1, 1);
    to(1, 1);
    core.step(1);
    log::setSink(sink);
    EXPECT_EQ(value, 1);
    EXPECT_EQ(log::troubles(), troubles + 1);
}

TEST_F(TweenTest, FollowsASmoothLineEvenly) {
    tweenAlong(object, {{0, 0, 0}, {1, 1, 0}, {4, 0, 0}}, 1).easing(Easing::Linear);
    core.step(0.5f);
    // Evenly means by length and not by points. Half the time for each leg would put x at 1; half
    // the length, measured along straight legs, gives about 1.8.
    EXPECT_GT(object->position().x, 1.5f);
    core.step(0.5f);
    EXPECT_EQ(object->position(), vec3(4, 0, 0));
}

TEST_F(TweenTest, AnAuthoredOneShowsItsStartAtOnceAndRestartsWithItsObject) {
    auto animation = make<TweenAnimation>();
    animation->from = vec3(0.5f);
    animation->duration = 1;
    int ended = 0;
    animation->onComplete.add([&] { ++ended; });
    object->attach(animation);
    // No step has run yet: attaching alone must set the start, or the object would show one frame
    // at full size.
    EXPECT_EQ(object->localScale(), vec3(0.5f));
    core.step(1);
    EXPECT_EQ(object->localScale(), vec3(1));
    object->setActive(false);
    // Switching the object on again starts the animation anew. It is paused before it can end, so
    // the count of endings stays at 1.
    object->setActive(true);
    EXPECT_EQ(object->localScale(), vec3(0.5f));
    animation->pause();
    core.step(1);
    EXPECT_EQ(object->localScale(), vec3(0.5f));
    EXPECT_EQ(ended, 1);
}

TEST(Easing, PassesItsKnownPoints) {
    for (Easing easing : enumValues<Easing>()) {
        EXPECT_EQ(ease(easing, 0), 0) << enumName(easing);
        EXPECT_EQ(ease(easing, 1), 1) << enumName(easing);
        // Close to both ends the curve must be close to the end values too, so an easing can't
        // jump in its first or last frame.
        EXPECT_NEAR(ease(easing, 0.9999f), 1, 2e-3) << enumName(easing);
        EXPECT_NEAR(ease(easing, 0.0001f), 0, 2e-3) << enumName(easing);
    }
    EXPECT_NEAR(ease(Easing::InOutBack, 0.5f), 0.5f, 1e-6f);
    // The curve draws back below 0 first. With the usual constant 1.70158 it is 2.70158 * 0.125 -
    // 1.70158 * 0.25 = -0.0876975.
    EXPECT_NEAR(ease(Easing::InBack, 0.5f), -0.0876975f, 1e-5f);
}

TEST(Curve, HoldsItsEndsAndStaysBetweenItsKeys) {
    Curve curve;
    ASSERT_TRUE(fromText("0 0, 0.5 2, 1 1", curve));
    EXPECT_EQ(curve.evaluate(-1), 0);
    EXPECT_EQ(curve.evaluate(0.5f), 2);
    EXPECT_EQ(curve.evaluate(3), 1);
    // The middle key is the highest, and a smooth curve could easily swing above it. The small
    // allowance is for rounding.
    for (float t = 0; t < 1; t += 0.01f) EXPECT_LE(curve.evaluate(t), 2.0001f);
    // The second key has a time but no value.
    EXPECT_FALSE(fromText("0 0, 1", curve));
}

}  // namespace
