/*
 * Exercises small helpers on a real scene: scroll positions and child search in nested rects,
 * pushing a world panel back into the camera's view, click listeners, and typed arguments. The
 * fixture gives each test a fresh root to build its objects under.
 */
#include "core/util/MemoryExtensions.h"
#include "core/util/TransformExtensions.h"
#include "core/util/UIExtensions.h"
#include "engine/camera/Camera.h"
#include "engine/ui_fixture.h"

namespace Runtime {
namespace {

using namespace engine;

struct Helpers : InterfaceTest {};

TEST_F(Helpers, FindPlacesAndNamesInLists) {
    const Ref<Rect> content = rect("content", *root, {400, 1000});
    // The content is 1000 high and the target's y counts from its middle, so the place is 0.5 + y
    // / 1000: 250 gives 0.75. At 900 the sum would be 1.4 and at -900 it would be -0.4, which are
    // held to 1 and 0.
    const std::pair<float, float> cases[] = {{0, 0.5f}, {250, 0.75f}, {900, 1}, {-900, 0}};
    for (const auto& [y, place] : cases) {
        const Ref<Rect> target = rect("target", content->object(), {10, 10}, {0, y});
        EXPECT_NEAR(TransformExtensions::CalculateNormalizedPosition(*content, *target), place, 0.001f);
    }
    // The icon lies three levels below the root, so the search has to go deeper than direct
    // children.
    rect("icon", *content->object().childNamed("target"));
    EXPECT_TRUE(TransformExtensions::TryFindChildGameObjectWithName(*root, "icon"));
    EXPECT_FALSE(TransformExtensions::TryFindChildGameObjectWithName(*root, "other"));
}

TEST_F(Helpers, PushPanelsOfTheWorldIntoTheView) {
    const Ref<Object> eye = scene().create("eye");
    const Ref<Camera> camera = eye->add<Camera>();
    camera->isMain = true;
    eye->setPosition({0, 0, -10});
    scene().add(*eye);
    // The eye stands at z = -10 and the panel at z = 0, so the edge of the view is measured at a
    // depth of 10.
    const float edge = camera->viewportToWorld({1, 0.5f, 10}).x;
    const Ref<Object> world = canvas("world");
    world->get<Canvas>()->mode = CanvasMode::World;
    world->setLocalScale(1);
    const Ref<Rect> panel = rect("panel", *world, {2, 1});
    for (const float side : {1.f, -1.f}) {
        // The panel's middle starts right on the edge, half of it outside. It is 2 wide, so it
        // must end 1 (its half) plus the margin of 0.5 inside the edge. The result is true for the
        // right side and false for the left, though the panel is moved in both cases.
        panel->object().setPosition({side * edge, 0, 0});
        EXPECT_EQ(TransformExtensions::FitThePanelInsideTheCameraView(*panel, 0.5f, 0.05f), side > 0);
        EXPECT_NEAR(panel->object().position().x, side * (edge - 1 - 0.5f), 0.001f);
        panel->object().setPosition({side, 0, 0});  // sees enough already
        TransformExtensions::FitThePanelInsideTheCameraView(*panel, 0.5f, 0.05f);
        EXPECT_NEAR(panel->object().position().x, side, 0.001f);
    }
}

TEST_F(Helpers, OnceListenersGoAndWrongArgumentsAreErrors) {
    const Ref<Button> button = rect("button", *root)->object().add<Button>();
    std::string calls;
    UIExtensions::SetClickListener(button, [&] { calls += "a"; }, true);
    UIExtensions::SetOnceListener(button, [&] { calls += "b"; });
    button->onClick();
    button->onClick();
    // The first click calls both listeners in the order they were added, "ab"; the second finds
    // the lasting one alone and adds "a".
    EXPECT_EQ(calls, "aba");

    struct One : Shared {};
    struct Other : Shared {};
    const Args args(make<One>());
    Ref<One> one;
    Ref<Other> other;
    MemoryExtensions::BeginGet(args).Get(one);
    EXPECT_TRUE(one);
    // A wrong type and a missing argument are told apart by their exceptions: the first is
    // invalid_argument, the second out_of_range.
    EXPECT_THROW(MemoryExtensions::BeginGet(args).Get(other), std::invalid_argument);
    EXPECT_THROW(MemoryExtensions::BeginGet({}).Get(one), std::out_of_range);
}

}  // namespace
}  // namespace Runtime
