/*
 * Runs an Animator on a Core with three short clips and reads the outcome from two places: the
 * string that Relay gathers from event calls, and the transform of the body. Relay appends a mark
 * for each call, so one comparison shows which events fired, how often and in what order. Tests
 * set states or transitions first, then place() the figure in the scene, then play and step. The
 * last test needs none of this and reads the messages of ClipSet directly.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animators.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

struct Relay : Component {
    std::string heard;
    // Runs inside the event call, which lets a test change the animator or the scene in the middle
    // of an update.
    std::function<void()> onHit = [] {};
    void Hit() {
        heard += 'h';
        onHit();
    }
    void Say(std::string word) { heard += word; }
    // The cast makes 7.0 read "7" instead of "7.000000".
    void Speed(float speed) { heard += std::to_string(int(speed)); }
    void End() { heard += 'e'; }
    FIELDS(Relay, heard)
    CALLS(Relay, Hit, Say, Speed, End)
};
COMPONENT(Relay);

// The events of Hit are deliberately not in the order of their times, and those of Walk and Hit at
// 0.5 and 1 lie exactly on the end of their clips.
constexpr const char* Clips = R"(<clips>
    <clip name="Idle" length="1" loop="true"><bob part="body" by="0 1 0"/></clip>
    <clip name="Walk" length="0.5" loop="true"><swing part="leg" by="90 0 0"/><event at="0.5" call="Say" value="s"/></clip>
    <clip name="Hit" length="1">
        <keys part="body" scale="0: 1; 1: 3 Linear" move="0: 0; 1: 0 2 0 Linear"/>
        <event at="1" call="End"/><event at="0.5" call="Hit"/><event at="0.75" call="Speed" value="7"/>
    </clip>
</clips>)";

// Members are built from top to bottom and destroyed the other way round, so the core is there
// before the objects are created and until they are released.
struct AnimatorTest : testing::Test {
    Core core;
    Installed<Animators> animators;
    Ref<Object> object = scene().create("figure");
    Ref<Object> body = scene().create("body", object.get());
    Ref<Object> leg = scene().create("leg", body.get());
    Ref<Relay> relay = object->add<Relay>();
    Ref<Animator> animator = object->add<Animator>();

    AnimatorTest() { animators->define("figure", Clips); }
    void place() { scene().add(*object); }
};

TEST_F(AnimatorTest, FiresEveryEventOnceInOrderAlsoInALongFrame) {
    place();
    animator->play("Hit", 0, 0);
    // One step of 25 seconds passes the whole one-second clip: 0.5 gives "h", 0.75 gives "7" and 1
    // gives "e". Hit doesn't loop, so the next step adds nothing and the scale stays at its last
    // key, 3.
    core.step(25);
    EXPECT_EQ(relay->heard, "h7e");
    core.step(25);
    EXPECT_EQ(relay->heard, "h7e");
    EXPECT_EQ(body->localScale(), vec3(3));
    relay->heard.clear();
    // At speed 6 a step of 0.5 seconds covers 3 seconds of clip, which is six rounds of the
    // half-second Walk and so six times "s".
    animator->speed = 6;
    animator->update(0);
    animator->play("Walk", 0, 0);
    core.step(0.5f);
    EXPECT_EQ(relay->heard, "ssssss");
}

TEST_F(AnimatorTest, StartsItsDefaultStateWheneverItIsEnabled) {
    place();
    core.step(0.5f);
    EXPECT_NEAR(body->localPosition().y, 1, 1e-4f);
    animator->play("Hit");
    core.step(1);
    // Hit has left the body at scale 3 and height 2; enabling the object again must bring back
    // Idle at time 0 and undo both.
    object->setActive(false);
    object->setActive(true);
    EXPECT_EQ(animator->state(), "Idle");
    EXPECT_EQ(body->localPosition(), vec3(0));
    EXPECT_EQ(body->localScale(), vec3(1));
}

TEST_F(AnimatorTest, AStateIsSeenAtOnceThoughThisFramesAnimationsAreOver) {
    place();
    core.step(0.1f);
    // Half way between the scales 1 and 3 lies 2, and it must show without another step.
    animator->play("Hit", 0, 0.5f);
    EXPECT_EQ(body->localScale(), vec3(2));
}

TEST_F(AnimatorTest, AStateThatPlaysGoesOnUnlessATimeIsGiven) {
    place();
    animator->play("Hit");
    core.step(0.4f);
    // A second play() without a time changes nothing: 0.4 + 0.2 passes the event at 0.5. With time
    // 0 the state starts over, and 0.4 doesn't reach the event again.
    animator->play("Hit");
    core.step(0.2f);
    EXPECT_EQ(relay->heard, "h");
    animator->play("Hit", 0, 0);
    core.step(0.4f);
    EXPECT_EQ(relay->heard, "h");
    const int troubles = log::troubles();
    // The silent sink keeps the expected complaint out of the output, while the count of troubles
    // still rises.
    const log::Sink sink = log::setSink([](auto...) {});
    animator->play("Nonsense");
    log::setSink(sink);
    EXPECT_EQ(animator->state(), "Hit");
    EXPECT_EQ(log::troubles(), troubles + 1);
}

TEST_F(AnimatorTest, AnEventMayLeaveTheStateOrTheScene) {
    place();
    animator->play("Hit");
    // The step of 5 seconds would reach the events at 0.75 and 1 too, but they are dropped once
    // the first one has left Hit.
    relay->onHit = [this] { animator->play("Idle"); };
    core.step(5);
    EXPECT_EQ(relay->heard, "h");
    EXPECT_EQ(animator->state(), "Idle");
    animator->play("Hit");
    relay->onHit = [this] { object->setActive(false); };
    core.step(5);
    EXPECT_EQ(relay->heard, "hh");
}

TEST_F(AnimatorTest, StatesOfItsOwnStretchClipsAndCarryEvents) {
    // Slow stretches the one-second Hit to 2 seconds, so the event at 0.5 comes after 1 second,
    // when the body is half way up. Bare has no clip and lives from its own event alone.
    animator->states = {{"Slow", "Hit", 2, false, 1, {}},
                        {"Bare", "", 0.2f, false, 1, {{0.2f, "Say", "b", nullptr, nullptr}}}};
    place();
    animator->play("Slow");
    core.step(0.9f);
    EXPECT_EQ(relay->heard, "");
    core.step(0.1f);
    EXPECT_EQ(relay->heard, "h");
    EXPECT_NEAR(body->localPosition().y, 1, 1e-4f);
    animator->play("Bare");
    core.step(0.2f);
    EXPECT_EQ(relay->heard, "hb");
}

TEST_F(AnimatorTest, FollowsFlagsTriggersAndEnds) {
    // An empty "from" fits whatever state is playing, and an empty "when" waits for the state to
    // end. Hurt has to be used up by its transition, or "!Hurt" would keep the figure from getting
    // back to Walk.
    animator->transitions = {
        {"Idle", "Walk", "IsWalk !Hurt"}, {"Walk", "Idle", "!IsWalk"}, {"", "Hit", "Hurt"}, {"Hit", "Idle", ""}};
    place();
    animator->setBool("IsWalk", true);
    core.step(0.1f);
    EXPECT_EQ(animator->state(), "Walk");
    animator->setTrigger("Hurt");
    core.step(0.1f);
    EXPECT_EQ(animator->state(), "Hit");
    // The second finishes Hit; the short steps leave room for Hit to Idle and then Idle to Walk.
    core.step(1);
    core.step(0.1f);
    core.step(0.1f);
    EXPECT_EQ(animator->state(), "Walk");
}

TEST_F(AnimatorTest, WithoutPosingOnlyTheLogicRuns) {
    animators->setPosing(false);
    place();
    animator->play("Hit");
    core.step(0.5f);
    EXPECT_EQ(relay->heard, "h");
    EXPECT_EQ(body->localScale(), vec3(1));
    // Poses the figure at the time its logic has reached, 0.5, where the scale is 2.
    animators->poseAll();
    EXPECT_EQ(body->localScale(), vec3(2));
}

TEST(Clips, MistakesNameFileAndLine) {
    const auto complaint = [](const std::string& text) -> std::string {
        try {
            ClipSet("a.clips", text);
        } catch (const InputError& error) {
            return error.what();
        }
        // An accepted text gives an empty complaint, which fails the comparison.
        return "";
    };
    EXPECT_EQ(complaint("<clips>\n<clip name='A'>\n<jiggle part='b' by='1 1 1'/></clip></clips>"),
              "a.clips:3: no such movement: jiggle");
    EXPECT_EQ(complaint("<clips><clip name='A'><keys part='b' move='0: x'/></clip></clips>"),
              "a.clips:1: unreadable keys: move");
}

}  // namespace
