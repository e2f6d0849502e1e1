/*
 * Checks how a pool rents out instances of a template and takes them back. The fixture defines the
 * template, makes the pool with a holder object and publishes it through a static pointer, so that
 * components inside a rented instance can give their own object back. A rent that still needs the
 * template finishes in a later step, while one served by an idle instance is done at once.
 */
#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/templates/Pool.h"
#include "engine/templates/Templates.h"

using namespace engine;

namespace {

/// Gives itself back after a second, as effects do.
struct Puff : Component {
    // Static because the template builds the component without arguments; the fixture sets it anew
    // for each test.
    static inline Pool* pool = nullptr;
    int created = 0;
    void onCreate() override { ++created; }
    void onEnable() override {
        callLater(1, [this] { pool->giveBack(object()); });
    }
    FIELDS(Puff)
};
COMPONENT(Puff);

struct PoolTest : testing::Test {
    Core core;
    Installed<Templates> templates;
    Ref<Object> holder = scene().create("pool", &scene().root());
    Ref<Pool> pool;

    PoolTest() {
        templates->define("puff", R"(<template scale="2"><Puff/></template>)");
        pool = make<Pool>("puff", *holder);
        Puff::pool = pool.get();
    }
    // Brings a rented instance into use: it comes back inactive, so it has to be taken out of its
    // parent and switched on. The core steps only when the rent is still pending.
    Ref<Object> rentNow() {
        const Task<Ref<Object>> rent = pool->rent();
        if (!rent.isDone()) core.step();
        const Ref<Object> instance = rent.result();
        instance->setParent(nullptr, false);
        instance->setActive(true);
        return instance;
    }
};

TEST_F(PoolTest, GivesTheSameInstanceAgainWithItsRootReset) {
    const Task<Ref<Object>> first = pool->rent();
    EXPECT_FALSE(first.isDone());  // the template is still to be read
    core.step();
    const Ref<Object> instance = first.result();
    EXPECT_FALSE(instance->active());
    instance->setParent(nullptr, false);
    instance->setActive(true);
    instance->setLocalScale(0.1f);
    instance->setPosition({1, 2, 3});
    pool->giveBack(*instance);
    // The second return must change nothing, or the same instance could be rented out twice.
    pool->giveBack(*instance);
    EXPECT_EQ(pool->idle(), 1u);
    EXPECT_EQ(instance->position(), vec3(1, 2, 3));
    const Task<Ref<Object>> again = pool->rent();
    ASSERT_TRUE(again.isDone());
    EXPECT_EQ(again.result(), instance);
    // The 0.1 set above is replaced by the template's scale of 2.
    EXPECT_EQ(instance->localScale(), vec3(2));
    EXPECT_EQ(instance->get<Puff>()->created, 1);
    // The one idle instance is out again, so another has to be built.
    EXPECT_NE(rentNow(), instance);
}

TEST_F(PoolTest, CancelledOrFailedRentsLeaveNothing) {
    CancelSource source;
    const Task<Ref<Object>> rent = pool->rent(source.token());
    source.cancel();
    // Gives the cancelled rent the frame in which it could still have left an instance under the
    // holder.
    core.step();
    EXPECT_EQ(rent.status(), TaskStatus::Cancelled);
    EXPECT_EQ(holder->childCount(), 0u);
    const Ref<Pool> unknown = make<Pool>("unknown", *holder);
    const Task<Ref<Object>> failing = unknown->rent();
    core.step();
    EXPECT_THROW(failing.result(), InputError);
}

TEST_F(PoolTest, TakesStrangersAndForgetsDestroyedOnes) {
    const Ref<Object> stranger = scene().create("puff.12", &scene().root());
    pool->giveBack(*stranger);
    EXPECT_FALSE(stranger->active());
    scene().destroy(*stranger);
    EXPECT_NE(rentNow(), stranger);  // in the frame in which it still exists
    core.step();
    EXPECT_FALSE(stranger);
}

TEST_F(PoolTest, DelayedReturnLapsesWithTheLifeThatAskedForIt) {
    const Ref<Object> instance = rentNow();
    core.run(0.6f);
    pool->giveBack(*instance);
    // Reuse at 0.6 s starts a second life. The first life's call would fall at 1.0 s and the
    // second's falls at 1.6 s, so the instance is active at 1.2 s and idle at 1.7 s.
    EXPECT_EQ(rentNow(), instance);
    core.run(0.6f);
    EXPECT_TRUE(instance->active());  // the first life's call would be due
    core.run(0.5f);
    EXPECT_FALSE(instance->active());
    EXPECT_EQ(pool->idle(), 1u);
}

TEST_F(PoolTest, AnInstanceThatReturnsItselfWhileItIsReturnedIsIdleOnce) {
    struct Eager : Component {
        void onDisable() override {
            // Runs from within the outer `giveBack`, which switches the object off, so the pool is
            // entered again before the first return has finished.
            if (Puff::pool) Puff::pool->giveBack(object());
        }
    };
    const Ref<Object> instance = rentNow();
    instance->add<Eager>();
    pool->giveBack(*instance);
    EXPECT_EQ(pool->idle(), 1u);
}

}  // namespace
