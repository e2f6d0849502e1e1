/*
 * Tests animators from two sides. The first case writes a door as template text, with states,
 * events aimed at another object and a transition, and runs it on a Core. The second loads the
 * clip files from the catalogue's folder and compares the calls in each listed state with the
 * expected ones, without playing anything.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animators.h"
#include "engine/assets/Catalogue.h"
#include "engine/frame/Core.h"
#include "engine/paths/CurvePath.h"
#include "engine/templates/Templates.h"
#include "engine/tween/TweenAnimation.h"

using namespace engine;

namespace {

struct Bell : Component {
    std::string rung;
    void Ring(std::string how) { rung += how; }
    FIELDS(Bell, rung)
    CALLS(Bell, Ring)
};
COMPONENT(Bell);

}  // namespace

TEST(ClipFiles, AnimatorsAreWrittenInTemplates) {
    Core core;
    Installed<Animators> animators;
    Installed<Templates> templates;
    animators->define("door", R"(<clips><clip name="Open" length="1"><lean part="wing" by="0 90 0"/></clip></clips>)");
    // The door starts in Shut and moves to Open when the flag is set. That state names no clip and
    // so takes the one that shares its name, while its own length and events apply. "@bell" points
    // to an object further down, so such references can't be settled until that object has been
    // made.
    templates->define("door", R"(<template>
        <Animator clips="door" defaultState="Shut">
            <states name="Shut" length="0.5"/>
            <states name="Open" length="2">
                <events at="0.5" call="Ring" value="ding" target="@bell"/>
                <events at="2" call="Ring" value="dong" target="@bell"/>
            </states>
            <transitions from="Shut" to="Open" when="IsOpen"/>
        </Animator>
        <object name="wing"/>
        <object name="bell"><Bell/></object>
        <object name="rails"><CurvePath points="0 0 0, 0 0 5" closed="false"/></object>
        <object name="sign"><TweenAnimation kind="Rotation" to="0 0 8" loops="0" backAndForth="true"/></object>
    </template>)");
    // Installed before the door is created, because its sign carries a TweenAnimation.
    Installed<Tweens> tweens;
    const Ref<Object> door = templates->get("door")->create();
    scene().add(*door);
    door->get<Animator>()->setBool("IsOpen", true);
    // Three seconds leave enough time for the change to Open and its full 2 seconds, so both
    // events come, in order.
    core.run(3);
    EXPECT_EQ(door->find("bell")->get<Bell>()->rung, "dingdong");
    // A quarter turn about y brings forward from the z axis to the x axis.
    EXPECT_NEAR(door->find("wing")->forward().x, 1, 1e-5f);
    // The open path has a single stretch of 5; closing it would add the way back.
    EXPECT_EQ(door->find("rails")->get<CurvePath>()->length(), 5);
}

// The game waits for these calls; a clip that lost one would leave an actor standing for ever.
TEST(ClipFiles, HaveTheStatesAndCallsThatTheGameWaitsFor) {
    Core core;
    Installed<Catalogue> files(Catalogue::findFolder());
    Installed<Animators> animators;
    // One row covers states that share the same calls. The calls are written in the order of the
    // clip's events, each followed by a space, and an empty string demands a clip without events.
    struct Case {
        const char* file;
        std::vector<std::string> states;
        std::string calls;
    };
    const std::string hit = "OnAttackHit OnImpactSpawn OnCompleteAttack ";
    const Case cases[] = {
        {"figure",
         {"Idle", "Idle 2", "IdleForTravel", "Sleep", "Walk", "Walk 2", "WalkBringFood", "Fly", "Present"},
         ""},
        {"figure", {"Freak", "Get Hurt", "GetHurt", "Stun", "Win", "Empty"}, ""},
        {"figure", {"ThrowItem", "Sacrifice"}, "Throw Finished "},
        {"figure", {"Shoot", "character_body_shooting_one_shot"}, "Shooting Finished "},
        {"figure", {"Melee Attack", "Melee Hammer", "Melee Stab", "Attack", "Ranged Throw", "Ranged Swing"}, hit},
        {"figure", {"Ranged Shoot One Hand", "Ranged Shoot Two Hand", "Ranged Shoot Two Hand B"}, hit},
        {"figure", {"Ranged Shoot Two Hand C"}, hit},
        {"figure", {"Lose"}, "OnFinishLose "},
        {"figure", {"Prepare"}, "FinishedPrepared "},
        {"figure", {"Play"}, "PresentEffect OnEnd "},
        {"pet", {"Idle", "Walk", "Run", "Jump", "Fly"}, ""},
        {"pet", {"Attack"}, "OnAttackHit OnEndAttack "},
        {"vehicle", {"Idle", "Walk", "Start", "Finished"}, ""},
        {"thing", {"Appear"}, "FinishAction "},
        {"thing", {"PresentOpen"}, "FinishPresentOpen EnableCanNext "},
        {"thing", {"Landing"}, "PresentEffect OnEnd "},
        {"screen", {"dig_anim"}, "TriggerAction FinishAnim "},
        {"screen", {"play_game"}, ""},
    };
    for (const Case& c : cases) {
        for (const std::string& state : c.states) {
            SCOPED_TRACE(c.file + (": " + state));
            const Ref<Clip> clip = animators->clips(c.file)->find(state);
            // This stands in the test's own body, so a missing state ends the whole test and the
            // rows after it go unchecked.
            ASSERT_TRUE(clip);
            std::string calls;
            for (const ClipEvent& event : clip->events) {
                calls += event.call + " ";
                // An event behind the end of its clip would not be reached.
                EXPECT_LE(event.at, clip->length);
            }
            // Comparing the joined text catches a call that is lost, doubled, added or out of
            // order.
            EXPECT_EQ(calls, c.calls);
        }
    }
    // Also loads the clip files that the table doesn't mention, so a mistake in their text comes
    // to light here.
    for (const std::string& file : files->addresses(".clips")) EXPECT_TRUE(animators->clips(file)) << file;
}
