/*
 * Builds small scenes of box colliders and checks the ways found around them, the ray and sphere
 * queries against them, and movement along curves. A finder knows the obstacles only after a grid
 * exists and rescan() has run, so boxes are placed before addGrid(). Curves turn a distance into a
 * point in the world, and followers use them to move an object as time passes.
 */
#include <gtest/gtest.h>

#include "engine/camera/Camera.h"
#include "engine/frame/Core.h"
#include "engine/paths/PathFinder.h"
#include "engine/paths/PathFollower.h"
#include "engine/paths/WalkGrid.h"
#include "engine/physics/BoxCollider.h"

using namespace engine;

namespace {

struct PathTest : testing::Test {
    Core core;
    PathFinder finder;

    // Places a box centred on the given point. It lies on the Obstacle layer unless told
    // otherwise, which is the layer walk() checks against.
    Ref<BoxCollider> box(vec3 at, vec3 size, const char* layer = "Obstacle") {
        Ref<Object> object = scene().create("box", &scene().root());
        object->setLocalPosition(at);
        object->setLayer(layerNamed(layer));
        Ref<BoxCollider> collider = object->add<BoxCollider>();
        collider->size = size;
        return collider;
    }
    // Call this after the last box: rescan() runs here, once.
    void addGrid() {
        scene().create("grid", &scene().root())->add<WalkGrid>();
        finder.rescan();
    }
    /// The way's length, having made sure that it never touches an obstacle.
    float walk(vec3 start, vec3 end) {
        // The path doesn't contain its start, so the first stretch is measured from there to the
        // first point.
        const FoundPath path = finder.find(start, end);
        EXPECT_EQ(path.state, PathState::Complete);
        float length = 0;
        vec3 at = start;
        for (const vec3& point : path.points) {
            // Tries a small sphere at steps of a fiftieth along each stretch.
            for (float t = 0; t <= 1; t += 0.02f)
                EXPECT_FALSE(overlapsSphere(glm::mix(at, point, t), 0.1f, {1u << layerNamed("Obstacle")}))
                    << "near " << point.x << " " << point.z;
            length += glm::distance(at, point);
            at = point;
        }
        return length;
    }
};

TEST_F(PathTest, GoesStraightOverOpenGround) {
    // Without a grid the way is just its end.
    EXPECT_EQ(finder.find({0, 0, 0}, {5, 0, 5}).points.size(), 1u);
    addGrid();
    const FoundPath path = finder.find({-3, 0, -9}, {4.1f, 0, 9.3f});
    ASSERT_EQ(path.points.size(), 1u);
    EXPECT_NEAR(glm::distance(path.points[0], vec3(4.1f, 0, 9.3f)), 0, 1e-4f);
}

TEST_F(PathTest, WalksAroundCountersWithALittleDistance) {
    box({0, 0.5f, 0}, {6, 1, 1});
    box({3.5f, 0.5f, 3}, {7, 1, 0.5f});
    addGrid();
    // The counter reaches from -3 to 3, so the shortest way passes two corners: about 3.35 + 1 +
    // 3.35 = 7.7. The limit of 9 leaves room for the distance kept, but not for a real detour.
    EXPECT_LT(walk({0, 0, -2}, {0, 0, 2}), 9);
    walk({1, 0, -10}, {5, 0, 10});
    walk({-6, 0, 10}, {6, 0, -10});
}

TEST_F(PathTest, BlockedEndsMoveToWhereAWayLeads) {
    box({0, 0.5f, 0}, {3, 1, 3});
    // A closed room: what stands inside can't be reached, so the way ends outside.
    for (float side : {-1.f, 1.f}) {
        // Each round adds one wall across and one along, so the two rounds close a square around
        // (4, 8).
        box({4 + side * 1.5f, 0.5f, 8}, {0.5f, 1, 3.5f});
        box({4, 0.5f, 8 + side * 1.5f}, {3.5f, 1, 0.5f});
    }
    addGrid();
    const FoundPath toCounter = finder.find({0, 0, -5}, {0, 0, -1});
    ASSERT_EQ(toCounter.state, PathState::Complete);
    // The box ends at z = -1.5 and the goal lies inside it, so the way stops a little before that
    // side.
    EXPECT_NEAR(toCounter.points.back().z, -1.7f, 0.2f);
    const FoundPath fromCounter = finder.find({0, 0, -1}, {0, 0, 5});
    EXPECT_EQ(fromCounter.state, PathState::Complete);
    EXPECT_FALSE(finder.isWalkable({0, 0, -1}));
    EXPECT_EQ(finder.find({-5, 0, 8}, {4, 0, 8}).state, PathState::Complete);
    EXPECT_EQ(finder.find({-50, 0, 0}, {50, 0, 0}).state, PathState::Complete);
}

TEST_F(PathTest, QueriesMeetOnlyWhatIsSwitchedOn) {
    Ref<BoxCollider> near = box({0, 0, 2}, vec3(1), "Default");
    Ref<BoxCollider> far = box({0, 0, 5}, vec3(1));
    // Turned by 45 degrees, the box shows a corner to the ray. Half its diagonal is about 0.707,
    // so the ray meets it at 5 - 0.707 = 4.293.
    far->object().rotateAround(Up, 45);
    const Ray ray{{0, 0, 0}, {0, 0, 1}};
    EXPECT_EQ(rayCast(ray, 100), &near->object());
    EXPECT_EQ(rayCast(ray, 100, {1u << layerNamed("Obstacle")}), &far->object());
    // The nearer box begins at 1.5, beyond the end of this ray.
    EXPECT_FALSE(rayCast(ray, 1));
    near->setEnabled(false);
    EXPECT_EQ(rayCast(ray, 100), &far->object());
    EXPECT_NEAR(*far->hit(ray, 100), 5 - std::sqrt(0.5f), 1e-4f);
    // These two tell the turned box from simpler shapes. Unturned it would end at 0.5 and miss the
    // first sphere, which reaches to 0.6; a frame drawn around it would wrongly touch the second.
    EXPECT_TRUE(overlapsSphere({0.9f, 0, 5}, 0.3f));
    EXPECT_FALSE(overlapsSphere({0.9f, 0, 5.5f}, 0.3f));
    far->object().setActive(false);
    EXPECT_FALSE(rayCast(ray, 100));
}

TEST_F(PathTest, CurvesMeasureTheirWayInTheWorld) {
    Ref<Object> object = scene().create("path", &scene().root());
    Ref<CurvePath> path = object->add<CurvePath>();
    path->points = {{0, 0, 0}, {5, 0, 0}, {10, 0, 0}};
    // The object is moved after its points are set, so results in the world must have z = 3.
    object->setLocalPosition({0, 0, 3});
    EXPECT_NEAR(path->length(), 10, 1e-4f);
    struct Case {
        float distance;
        PathEnd end;
        float x;
    };
    // On a length of 10, a distance of 13 loops to 3, turns back to 10 - 3 = 7, or stops at 10; -1
    // loops to 9.
    for (const Case& c : {Case{4, PathEnd::Loop, 4}, Case{13, PathEnd::Loop, 3}, Case{-1, PathEnd::Loop, 9},
                          Case{13, PathEnd::Reverse, 7}, Case{13, PathEnd::Stop, 10}, Case{-2, PathEnd::Stop, 0}})
        EXPECT_NEAR(path->pointAt(c.distance, c.end).x, c.x, 0.01f) << c.distance;
    EXPECT_NEAR(path->nearestDistance({7, 2, 5}), 7, 1e-3f);
    EXPECT_EQ(path->nearestPoint({70, 0, 0}), vec3(10, 0, 3));
    EXPECT_NEAR((path->rotationAt(1) * vec3(0, 0, 1)).x, 1, 1e-5f);
    EXPECT_NEAR(path->directionAt(13, PathEnd::Reverse).x, -1, 1e-5f) << "nobody walks back backwards";
    // A return trip is 20 long, so 23 is 3 into the next one and goes forward again.
    EXPECT_NEAR(path->directionAt(23, PathEnd::Reverse).x, 1, 1e-5f);
}

TEST_F(PathTest, AFollowerWaitsThenWalksFromWhereItStands) {
    Ref<Object> rails = scene().create("path", &scene().root());
    rails->add<CurvePath>()->points = {{0, 0, 0}, {10, 0, 0}};
    Ref<Object> walker = scene().create("walker", &scene().root());
    Ref<PathFollower> follower = walker->add<PathFollower>();
    follower->path = rails->get<CurvePath>();
    follower->speed = 2;
    follower->delay = 0.5f;
    // One unit beside the line, level with the point 4 along it.
    walker->setPosition({4, 0, 1});
    follower->UpdateCurrentState(5);
    // The first half second is used up by the delay. The second moves the walker 2 * 0.5 = 1
    // along, from 4 to 5.
    core.step(0.5f);
    EXPECT_EQ(walker->position().x, 4);
    core.step(0.5f);
    EXPECT_NEAR(walker->position().x, 5, 1e-4f);
    EXPECT_GT(walker->forward().x, 0.9f);
}

TEST_F(PathTest, AFollowerWalksToAndFroAfterAMonth) {
    Ref<Object> rails = scene().create("path", &scene().root());
    rails->add<CurvePath>()->points = {{0, 0, 0}, {10, 0, 0}};
    Ref<Object> walker = scene().create("walker", &scene().root());
    Ref<PathFollower> follower = walker->add<PathFollower>();
    follower->path = rails->get<CurvePath>();
    follower->end = PathEnd::Reverse;
    // One round takes 20 seconds at a speed of 1, and 30 days are a whole number of rounds, so 15
    // seconds more is on the way back. In a float this large, neighbouring values are 0.25 apart,
    // and the small steps of single frames would be lost.
    core.step(30 * 86400 + 15);  // it is on its way back
    const float before = walker->position().x;
    core.run(1);
    EXPECT_NEAR(walker->position().x - before, -1, 0.01f);
}

}  // namespace
