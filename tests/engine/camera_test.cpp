/*
 * Checks how a Camera converts between world, viewport and screen, how the main camera and its
 * overlays are found, and how a VirtualCamera moves the main one. Cameras are created right under
 * the scene's root, and results are read without stepping the Core; stepVirtualCamera() is called
 * by hand instead. Box serves as the confining volume.
 */
#include <gtest/gtest.h>

#include "engine/camera/Camera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

struct CameraTest : testing::Test {
    Core core;
    Ref<Camera> camera = add("camera")->add<Camera>();

    static Ref<Object> add(const char* name) { return scene().create(name, &scene().root()); }
    static void expectNear(const vec3& a, const vec3& b) { EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << ' ' << a.y; }
};

struct Box : Component, Confiner {
    Bounds bounds;
    Bounds worldBounds() const override { return bounds; }
    // Deactivating the object is enough to lift the confinement.
    bool confines() const override { return isRunning(); }
    FIELDS(Box)
};

}  // namespace

TEST_F(CameraTest, ConvertsBetweenWorldAndScreen) {
    core.screen->setResolution(1080, 2400, false);
    // The size is half the visible height: 2400 / 1080 * 10 is 22.2 units high, which leaves 10
    // across. That puts x = 5 on the right edge, viewport 1.
    camera->orthographicSize = 2400.f / 1080 * 10 * 0.5f;  // 10 units wide
    camera->object().setRotation(glm::angleAxis(glm::radians(45.f), vec3(1, 0, 0)));
    // From here the camera looks down at 45 degrees onto the origin, which lies in the middle of
    // the screen at a distance of sqrt(200) = 14.142.
    camera->object().setPosition({0, 10, -10});

    expectNear(camera->worldToScreen({0, 0, 0}), {540, 1200, 14.142f});
    expectNear(camera->worldToViewport({5, 0, 0}), {1, 0.5f, 14.142f});
    expectNear(camera->screenToWorld(camera->worldToScreen({3, 1, 7})), {3, 1, 7});
    EXPECT_GT(camera->worldToScreen({0, 0, 5}).y, 1200) << "what lies further away appears higher";

    const Ray ray = camera->screenPointToRay({540, 1200});
    // Follows the ray to the ground, y = 0, by dividing its height by its rate of descent.
    expectNear(ray.at(ray.origin.y / -ray.direction.y), {0, 0, 0});
    const vec4 corner = camera->viewProjection() * vec4(camera->viewportToWorld({1, 1, camera->farthest}), 1);
    // An orthographic projection leaves w at 1, so the far corner can be compared without
    // dividing.
    expectNear(vec3(corner), {1, 1, 1});
}

TEST_F(CameraTest, MainCameraIsTheRunningOneSoMarked) {
    EXPECT_FALSE(mainCamera());
    camera->isMain = true;
    EXPECT_EQ(mainCamera(), camera);

    const Ref<Camera> overlay = add("overlay")->add<Camera>();
    camera->addOverlay(*overlay);
    EXPECT_EQ(camera->overlays().size(), 1u);
    overlay->object().setActive(false);
    EXPECT_TRUE(camera->overlays().empty());

    camera->object().setActive(false);
    EXPECT_FALSE(mainCamera());
}

TEST_F(CameraTest, VirtualCameraFollowsInsideItsBox) {
    camera->isMain = true;
    const Ref<VirtualCamera> rig = add("rig")->add<VirtualCamera>();
    rig->follow = add("target");
    rig->follow->setPosition({0, 0, 30});
    rig->orthographicSize = 8;
    const Ref<Box> box = add("box")->add<Box>();
    // The rig keeps 10 above and 10 behind its target at z = 30, so it would stand at z = 20. The
    // box ends at z = 5 and holds it there until it is switched off.
    box->bounds = {{-1, 0, -10}, {1, 20, 5}};
    rig->confiner = Ref<Confiner>(box);

    stepVirtualCamera();
    expectNear(camera->object().position(), {0, 10, 5});
    EXPECT_EQ(camera->orthographicSize, 8);

    box->object().setActive(false);
    stepVirtualCamera();
    expectNear(camera->object().position(), {0, 10, 20});
}
