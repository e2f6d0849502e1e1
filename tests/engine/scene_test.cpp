/*
 * Checks the life of objects and components in a scene: the order of their hooks, delayed
 * destruction, parents, late calls and memory. Witness components write each hook they receive to
 * one shared list, and the tests empty that list after each stage to compare just what is new.
 * Time passes only when a test steps or runs the core, so what happens at once can be told from
 * what waits for a frame.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/frame/Core.h"
#include "support/Allocations.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Shared by all witnesses, so that the order between different objects shows. It outlives a single
// test, which is why the fixture clears it.
std::vector<std::string> calls;

std::vector<std::string> takeCalls() { return std::exchange(calls, {}); }

struct Witness : Component {
    // Runs after the hook was recorded, so a hook that throws or switches its object off still
    // appears in `calls`.
    std::function<void(Witness&, std::string_view)> then;

    void say(std::string_view hook) {
        calls.push_back(object().name() + " " + std::string(hook));
        if (then) then(*this, hook);
    }
    void onCreate() override { say("create"); }
    void onEnable() override { say("enable"); }
    void onStart() override { say("start"); }
    void onDisable() override { say("disable"); }
    void onDestroy() override { say("destroy"); }
    void onFocus(bool focused) override { say(focused ? "focus" : "blur"); }
    void onQuit() override { say("quit"); }
    FIELDS(Witness)
};

struct Mover : Component {
    int updates = 0;
    FIELDS(Mover, updates)

private:
    void onUpdate() override {
        Component::onUpdate();
        ++updates;
        // Moves in each frame, so that the memory test below covers changed positions and not just
        // idle components.
        object().setLocalPosition(object().localPosition() + vec3(0, 0, frameTime().delta));
    }
};

class SceneTest : public testing::Test {
protected:
    SceneTest() { calls.clear(); }

    /// A parent with one child, each with a witness, not yet in the scene.
    Ref<Object> family() {
        // Created without a parent and therefore outside the scene: no hook runs before
        // `scene().add`.
        Ref<Object> parent = scene().create("parent");
        parent->add<Witness>();
        scene().create("child", parent.raw())->add<Witness>();
        return parent;
    }

    Core core;
};

TEST_F(SceneTest, HooksRunParentsFirstAndStartsFollowTheLastCreate) {
    Ref<Object> parent = family();
    EXPECT_TRUE(calls.empty());
    scene().add(*parent);
    EXPECT_THAT(takeCalls(), ElementsAre("parent create", "parent enable", "child create", "child enable"));
    // Starts wait for the next step, by which time the whole family has been created. They come
    // once: switching the parent off and on below brings no second start.
    core.step();
    EXPECT_THAT(takeCalls(), ElementsAre("parent start", "child start"));
    parent->setActive(false);
    parent->setActive(true);
    EXPECT_THAT(takeCalls(), ElementsAre("parent disable", "child disable", "parent enable", "child enable"));
    scene().tellFocus(false);
    scene().tellQuit();
    EXPECT_THAT(takeCalls(), ElementsAre("parent blur", "child blur", "parent quit", "child quit"));
}

TEST_F(SceneTest, WhatIsDestroyedStaysUntilTheEndOfTheFrame) {
    Ref<Object> parent = family();
    Ref<Object> child = parent->childNamed("child");
    scene().add(*parent);
    core.step();
    takeCalls();

    bool bothThere = true;
    // Looks at both references from within each hook and stays false once either is gone.
    const auto look = [&](Witness&, std::string_view) { bothThere = bothThere && parent && child; };
    parent->get<Witness>()->then = look;
    child->get<Witness>()->then = look;
    const Token childsEnd = child->destroyToken();
    scene().destroy(*parent);
    // Destroying twice must not run the hooks twice.
    scene().destroy(*parent);
    // Until the frame ends nothing has changed: the objects are found, no hook ran and the token
    // isn't cancelled.
    EXPECT_TRUE(parent && scene().findNamed("child") && calls.empty() && !childsEnd.isCancelled());
    core.step();
    EXPECT_THAT(takeCalls(), ElementsAre("parent disable", "child disable", "parent destroy", "child destroy"));
    EXPECT_TRUE(bothThere) << "a tear-down must still find the others";
    EXPECT_TRUE(!parent && !child && !scene().findNamed("child") && childsEnd.isCancelled());
    // The reference already tests as false, but it still holds the memory, so `raw()` may be used
    // here.
    parent.raw()->setActive(true);
    EXPECT_TRUE(calls.empty()) << "a late routine can't wake it";
}

TEST_F(SceneTest, AHookMaySwitchItsOwnObject) {
    Ref<Object> parent = family();
    parent->get<Witness>()->then = [](Witness& self, std::string_view hook) {
        if (hook == "enable") self.object().setActive(false);
    };
    scene().add(*parent);
    // The parent is off before its child's turn comes, so the child isn't even created, and no
    // start follows in the next step.
    EXPECT_THAT(takeCalls(), ElementsAre("parent create", "parent enable", "parent disable"));
    core.step();
    EXPECT_TRUE(calls.empty());
}

TEST_F(SceneTest, AFailingHookIsLoggedAndTheOthersRun) {
    // Silences the expected messages; they are still counted as troubles.
    const auto before = log::setSink(nullptr);
    const int troubles = log::troubles();
    Ref<Object> parent = family();
    parent->get<Witness>()->then = [](Witness&, std::string_view) { throw std::runtime_error("no"); };
    scene().add(*parent);
    core.step();
    EXPECT_THAT(takeCalls(), ElementsAre("parent create", "parent enable", "child create", "child enable",
                                         "parent start", "child start"));
    // Create, enable and start of the parent each throw once; the child's witness has no callback.
    EXPECT_EQ(log::troubles(), troubles + 3);
    // Hooks that run after this, with the earlier sink back, no longer throw.
    parent->get<Witness>()->then = nullptr;
    log::setSink(before);
}

TEST_F(SceneTest, ANewParentKeepsThePlaceAndDecidesAboutBeingActive) {
    Ref<Object> far = scene().create("far", &scene().root());
    far->setPosition({10, 0, 0});
    far->rotateAround(Up, 90);
    far->setLocalScale(2);
    Ref<Object> child = scene().create("child", &scene().root());
    child->setPosition({1, 2, 3});
    child->add<Witness>();
    takeCalls();

    child->setParent(far.raw());
    EXPECT_NEAR(glm::distance(child->position(), vec3(1, 2, 3)), 0, 1e-5f);
    // The new parent is scaled by 2, so the child's own scale has to be halved to keep its size in
    // the world.
    EXPECT_NEAR(child->worldScale().x, 1, 1e-5f);
    far->setPosition({11, 0, 0});
    EXPECT_NEAR(glm::distance(child->position(), vec3(2, 2, 3)), 0, 1e-5f) << "it follows its parent";
    EXPECT_TRUE(calls.empty());

    Ref<Object> store = scene().create("store", &scene().root());
    store->setActive(false);
    child->setParent(store.raw(), false);
    EXPECT_THAT(takeCalls(), ElementsAre("child disable"));
    // The child's own switch stays on; only the inactive parent keeps it out of the scene's active
    // objects.
    EXPECT_TRUE(child->active() && !child->activeInScene());
    // `child` is already below `store`, so this would close a circle.
    EXPECT_THROW(store->setParent(child.raw()), std::logic_error);
}

TEST_F(SceneTest, ChildrenMayLeaveWhileTheyAreWalked) {
    Ref<Object> parent = scene().create("parent", &scene().root());
    for (int i = 0; i < 5; ++i) scene().create(std::to_string(i), parent.raw());
    // Each call takes a child out of the list being walked. None of the five may be skipped by
    // that.
    for (const Ref<Object>& child : parent->children()) child->setParent(nullptr);
    EXPECT_EQ(parent->childCount(), 0u);
}

TEST_F(SceneTest, ALateCallLapsesWithTheLifeItWasMadeIn) {
    Ref<Object> object = scene().create("effect", &scene().root());
    Ref<Witness> witness = object->add<Witness>();
    int arrived = 0;
    witness->callLater(0.5f, [&] { ++arrived; });
    object->setActive(false);
    object->setActive(true);
    // Made after the object was switched on again, so it belongs to the second life and is due at
    // 1 s. The two calls add different amounts: a total of 11 would show that the lapsed one ran
    // as well.
    witness->callLater(1, [&] { arrived += 10; });
    core.run(0.9f);
    EXPECT_EQ(arrived, 0);
    core.run(0.2f);
    EXPECT_EQ(arrived, 10);
}

TEST_F(SceneTest, MovingThingsNeedNoMemory) {
    std::vector<Ref<Mover>> movers;
    for (int i = 0; i < 100; ++i) movers.push_back(scene().create("mover", &scene().root())->add<Mover>());
    // The first frame runs the starts and may still allocate, so counting begins after it. It also
    // explains the 11 updates: this one and ten more.
    core.step();
    const size_t before = allocations();
    for (int i = 0; i < 10; ++i) core.step();
    EXPECT_EQ(allocations(), before);
    EXPECT_EQ(movers.back()->updates, 11);
}

TEST(Scene, CirclesOfDeadComponentsFallApart) {
    struct Holder : Component {
        std::function<void()> callback;
    };
    Core core;
    const Ref<Object> object = scene().create("holder", &scene().root());
    const Ref<Holder> holder = object->add<Holder>();
    auto sign = std::make_shared<int>();
    const std::weak_ptr<int> held = sign;
    // The component now holds a reference to itself through its callback, so counting alone would
    // never free it. `held` shows when the callback is dropped.
    holder->callback = [holder, sign = std::move(sign)] {};
    scene().destroy(*object);
    core.run(1);
    EXPECT_FALSE(held.expired()) << "routines may still read what has just died";
    core.run(10);
    EXPECT_TRUE(held.expired());
    // The one reference left is the test's own. It keeps the memory readable for the lines below,
    // although the component is dead.
    EXPECT_EQ(holder->references(), 1u);
    EXPECT_FALSE(holder);
    EXPECT_TRUE(holder->destroyToken().isCancelled());
    EXPECT_EQ(&holder->object(), object.raw());
}

}  // namespace
