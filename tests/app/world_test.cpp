/*
 * Drives a small touchable world through simulated taps, drags, wheel turns and zoom messages. The
 * fixture loads a scene from an inline template, then sets up the camera and input managers step
 * by step and lets a tenth of a second run. Taps are aimed at places in the world and projected to
 * screen points, while drags and swipes are given as screen points. What came of them is read from
 * the log that each clickable thing writes, from the position of the followed target, or from the
 * size of the view.
 */
#include "app/world/CameraManager.h"
#include "app/world/InputManager.h"
#include "app/world/TutorialMarks.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "engine/camera/Camera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/controls/Button.h"
#include "engine/controls/Wheel.h"
#include "engine/graphics/Image.h"
#include "engine/input/Gestures.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::vec2;
using engine::vec3;

struct Thing : engine::Component, IClickable {
    // Inverted on purpose of the flag's name: with the default false, a tap that also hits the
    // interface is ignored by this thing.
    bool IgnoreWhenClickThroughUI() const override { return !throughInterface; }
    bool ShouldGetParent() const override { return false; }
    void Click() override { log += "click "; }
    void UnClick(bool forceClick) override { log += forceClick ? "forced " : "left "; }
    std::string log;
    bool throughInterface = false;
    FIELDS(Thing)
};

/// A world of two boxes on the ground, under a camera that shows 10 units of its width.
struct WorldTouchTest : engine::EngineTest {
    WorldTouchTest() {
        WorldMessenger::Initialize();
        engine::screen().setResolution(1080, 2400, false);
        engine.define("touch-world", R"(
            <template>
              <object name="camera"><Camera isMain="true" farthest="200"/></object>
              <object name="target"/>
              <object name="view" rotation="45 0 0"><VirtualCamera follow="@target" followOffset="0 40 -40"/></object>
              <CameraManager _virtualCamera="@view"/>
              <InputManager _cameraTarget="@target" _virtualCamera="@view" _touchInputController="@"/><Gestures/>
              <object name="bounds" layer="Bounds" position="0 40 -40"><BoxCollider size="0 10 30"/></object>
            </template>)");
        engine.load("touch-world");
        a = thing({-2, 0.5f, 0});
        b = thing({2, 0.5f, 0});
        camera().Initialize();
        input().Initialize();
        input().SetupCamera(find("bounds")->get<engine::BoxCollider>());
        // The 10 is the width in units that the view has to show; the sizes expected by the
        // scrolling test all derive from it.
        camera().SetupCamera(10);
        input().FinishedSetUp();
        run(0.1f);
    }
    ~WorldTouchTest() override { engine.unload(); }

    static Ref<Thing> thing(vec3 place) {
        const Ref<engine::Object> object = engine::scene().create("thing");
        object->setLocalPosition(place);
        object->add<engine::BoxCollider>();
        const Ref<Thing> made = object->add<Thing>();
        engine::scene().add(*object);
        return made;
    }
    // The place is projected through the main camera at the moment of the tap, so it is still hit
    // after the view has scrolled. Pressing and releasing each get a frame of their own.
    void tapAt(const vec3& place) {
        const vec2 point(engine::mainCamera()->worldToScreen(place));
        engine::input().press(point);
        step();
        engine::input().release(point);
        step();
    }
    // Empties the log as it reads it, so each expectation sees only what happened since the last
    // one.
    static std::string logOf(Thing& thing) { return std::exchange(thing.log, ""); }

    // Members are built before the constructor's body and destroyed after the destructor's body,
    // so the singles are there for the whole set up and for unloading.
    engine::Installed<Singles> singles;
    static CameraManager& camera() { return Get<CameraManager>(); }
    static InputManager& input() { return Get<InputManager>(); }
    Ref<Thing> a, b;
};

TEST_F(WorldTouchTest, TapsSelectOneThingAtATime) {
    tapAt({-2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "click ");
    tapAt({2, 0.5f, 0});
    // The log of a is joined first whatever happened first, so the text says that a was left and b
    // clicked, but not in which order.
    EXPECT_EQ(logOf(*a) + logOf(*b), "left click ");
    input().SetRestricted(true);
    tapAt({0, 0, 4});
    EXPECT_EQ(logOf(*b), "") << "a tap on nothing keeps it while taps are restricted";
    input().SetRestricted(false);
    run(0.5f);  // a double tap only opens
    tapAt({0, 0, 4});
    EXPECT_EQ(logOf(*b), "left ");

    // The forced click is logged by a at once. The next tap on b is swallowed, and only the one
    // after it moves the selection.
    input().ForceClick(a);
    tapAt({2, 0.5f, 0});
    EXPECT_EQ(logOf(*a) + logOf(*b), "click ") << "the tap that led to a forced click is over";
    tapAt({2, 0.5f, 0});
    EXPECT_EQ(logOf(*a) + logOf(*b), "left click ");
    input().UnClickAll();
    EXPECT_EQ(logOf(*b), "forced ");
}

TEST_F(WorldTouchTest, PartsOfTheInterfaceKeepTapsFromTheWorld) {
    const Ref<engine::Object> overlay = engine::scene().create("overlay");
    overlay->add<engine::Rect>();
    overlay->add<engine::Canvas>();
    overlay->add<engine::RayReceiver>();
    overlay->add<engine::Image>()->hit = true;
    const Ref<engine::Button> closes = overlay->add<engine::Button>();
    closes->onClick.add([&] { overlay->setActive(false); });
    engine::scene().add(*overlay);
    run(0.1f);
    tapAt({-2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "") << "not even when the click closes the window";
    tapAt({-2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "") << "nor by the second half of a double tap";

    // From here on the button no longer closes the overlay, which therefore lies over all the taps
    // that follow.
    closes->interactable = false;
    overlay->setActive(true);
    run(0.1f);
    tapAt({-2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "") << "a thing that doesn't take taps through the interface";

    a->throughInterface = true;
    tapAt({-2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "click ");
    overlay->add<TutorialBlock>();
    // A tap that got through to b would have unselected a, so the empty log of a shows that it was
    // swallowed.
    tapAt({2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "") << "the overlay of a tutorial swallows the tap";
    overlay->add<TutorialMask>();
    tapAt({2, 0.5f, 0});
    EXPECT_EQ(logOf(*a), "left ") << "but not over its hole";
}

TEST_F(WorldTouchTest, DragsAndTheWheelScrollTheStageUpToItsEnds) {
    const Ref<engine::Object> target = find("target");
    // 10 units across 1080 pixels make 22.22 units over 2400 pixels, and the orthographic size is
    // half of that, 11.11.
    EXPECT_NEAR(camera().CorrectSizeCamera(), 11.11f, 0.01f);
    EXPECT_NEAR(input().CurrentWidthSize(), 10, 0.01f);
    // The bounds are 30 deep. 8.888889 is the size for 10 units of width on a 16:9 screen, and
    // 0.7071 is the sine of the view's 45 degrees. The taller screen takes 2.222 / 0.7071 * 2 =
    // 6.29 from the depth, which leaves 23.71, or 11.86 to each side.
    const float room = 30 - (camera().CorrectSizeCamera() - 8.888889f) / 0.70710677f * 2;
    EXPECT_NEAR(input().MaxZ, room / 2, 0.01f);

    tapAt({-2, 0.5f, 0});
    drag("540 1000", "540 1400");
    run(1);
    const float scrolled = target->position().z;
    EXPECT_GT(scrolled, 1);
    EXPECT_LT(scrolled, input().MaxZ);
    // No second tap was needed: the drag itself unselects the thing, with forceClick set.
    EXPECT_EQ(logOf(*a), "click forced ");
    for (int i = 0; i < 8; ++i) drag("540 600", "540 2300");
    EXPECT_LE(target->position().z, input().MaxZ);
    EXPECT_GT(target->position().z, scrolled);

    engine::CancelSource cancel;
    // Both x = 3 and z = -100 are out of reach: the target keeps its x and stops at MinZ.
    const engine::Task<> move = input().ForceScrollToPosition(vec3(3, 0, -100), cancel.token());
    runUntil([&] { return move.isDone(); });
    EXPECT_NEAR(target->position().z, input().MinZ, 0.1f);
    EXPECT_EQ(target->position().x, 0);

    for (int notch = 0; notch < 3; ++notch) engine::turnWheel({540, 1000}, 1);
    run(2);
    // Three notches move it by 6 units, 2 for each. The 50 notches back would be far more than the
    // room there is, so they end at MinZ.
    EXPECT_NEAR(target->position().z, input().MinZ + 6, 0.3f);
    engine::turnWheel({540, 1000}, -50);
    run(2);
    EXPECT_NEAR(target->position().z, input().MinZ, 0.1f);
}

TEST_F(WorldTouchTest, AQuickDragScrollsAlsoWhenItCrossesAButton) {
    engine.define("low-bar", R"(<template><Rect/><Canvas/><RayReceiver/>
        <object><Rect anchorMin="0 0" anchorMax="1 0" sizeDiff="0 1000" pivot="0.5 0"/><Image hit="true"/></object></template>)");
    engine.load("low-bar");
    run(0.1f);
    // Each move gets a frame of its own, so the finger is seen at every point between. Here y
    // counts from the bottom, and the bar covers the lowest 1000.
    const auto swipe = [&](float from, float eachFrame) {
        const float before = find("target")->position().z;
        engine::input().press({540, from});
        for (int frame = 1; frame <= 3; ++frame) {
            step();
            engine::input().move({540, from + eachFrame * float(frame)});
        }
        step();
        engine::input().release({540, from + eachFrame * 3});
        step();
        return find("target")->position().z - before;
    };
    // The finger passes 900, 600 and 300 after starting above the bar. The second swipe starts at
    // 800 on the bar and leaves it at 1100, and the third stays on it up to 600.
    EXPECT_GT(swipe(1200, -300), 1) << "it is over the bar before it counts as a drag";
    EXPECT_LT(swipe(800, 300), -1) << "it has left the bar";
    EXPECT_EQ(swipe(300, 100), 0);
}

TEST_F(WorldTouchTest, ZoomsInRealTimeAndBack) {
    const Ref<engine::VirtualCamera> view = find("view")->get<engine::VirtualCamera>();
    // With the scale at 0 no game time passes, so the size can change only if the zoom follows
    // real time.
    engine::the<engine::FrameLoop>().setTimeScale(0);
    WorldMessenger::Publish(UIScope{}, ZoomCameraMessage{0.75f});
    run(0.2f);
    EXPECT_GT(view->orthographicSize, camera().CorrectSizeCamera());
    WorldMessenger::Publish(UIScope{}, CameraBackToTheCorrectSizeMessage{});
    run(0.6f);
    EXPECT_FLOAT_EQ(view->orthographicSize, camera().CorrectSizeCamera());
    engine::the<engine::FrameLoop>().setTimeScale(1);
}

}  // namespace
}  // namespace Runtime
