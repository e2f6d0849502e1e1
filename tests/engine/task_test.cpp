/*
 * Checks when coroutine tasks start, resume, fail, get cancelled and let go of what they hold. A
 * test starts tasks, then moves time by hand with core.step() or core.run(), so what happens in
 * which frame is fixed. The Core has to exist before a task waits, as its scheduler resumes the
 * waiting ones. Shared flags, strings and reference counts record the order of events and the
 * lifetimes.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

struct Actor : Component {
    int steps = 0;
    bool gone = false;
    Task<int> Walk(int value) {
        co_await delay(0.5f);
        steps = value;
        co_return steps;
    }
    // Has no end of its own, so it is still waiting when its component is destroyed.
    Task<> WalkForever() {
        while (true) {
            co_await nextFrame();
            ++steps;
        }
    }
    void onDestroy() override { gone = true; }
    FIELDS(Actor, steps)
};
COMPONENT(Actor);

TEST(Tasks, WaitersPassAGateOneAtATime) {
    Core core;
    bool busy = false;
    int through = 0;
    // The check and busy = true must not be split by another waiter's check. If both conditions
    // were tested before either task went on, both would pass and through would be 2.
    auto enter = [&]() -> Task<> {
        co_await waitUntil([&] { return !busy; });
        busy = true;
        ++through;
    };
    run(enter());
    run(enter());
    core.step();
    EXPECT_EQ(through, 1);
    busy = false;
    core.step();
    EXPECT_EQ(through, 2);
}

TEST(Tasks, HoldTheirOwnerUntilTheyEndAndNoLonger) {
    struct Owner : Shared {
        // The owner holds the one strong reference, so the weak one below expires exactly when the
        // owner is destroyed.
        std::shared_ptr<int> sign = std::make_shared<int>();
        Task<> kept;
        Task<> Work() { co_await nextFrame(); }
    };
    // An event must refuse a listener that returns a task, since nobody would hold or watch that
    // task.
    static_assert(![]<class Listener>(Listener listener) {
        return requires(Event<> event) { event.add(listener); };
    }([]() -> Task<> { co_return; }));
    Core core;
    Ref<Owner> owner = make<Owner>();
    const std::weak_ptr<int> sign = owner->sign;
    // Owner and task hold each other here. The ring has to open when Work() ends, or the owner
    // would never be freed.
    owner->kept = owner->Work();
    run(owner.get(), []() -> Task<> { co_await frames(3); });
    owner = nullptr;
    core.step();
    // Work() is over after one frame, but the routine of three frames still holds the owner. The
    // third step frees it.
    EXPECT_FALSE(sign.expired());
    core.step();
    core.step();
    EXPECT_TRUE(sign.expired());
}

TEST(Tasks, RunAtOnceAndResumeInTheSameFrame) {
    Core core;
    std::string order;
    auto inner = [&]() -> Task<int> {
        // 'a' comes before 'b' because a task runs up to its first wait as soon as it is called.
        // 'c' and 'd' both fall into the second half-second step: the outer task doesn't lose a
        // frame on the inner one.
        order += 'a';
        co_await delay(1);
        order += 'c';
        co_return 7;
    };
    auto outer = [&]() -> Task<int> {
        int value = co_await inner();
        order += 'd';
        co_return value * 2;
    };
    Task<int> task = outer();
    order += 'b';
    core.step(0.5f);
    EXPECT_FALSE(task.isDone());
    core.step(0.5f);
    EXPECT_EQ(order, "abcd");
    EXPECT_EQ(task.result(), 14);
}

TEST(Tasks, CancellationIsSilentAndPassesHandlers) {
    Core core;
    int troubles = log::troubles();
    CancelSource source;
    bool swallowed = false;
    auto wait = [&]() -> Task<> {
        try {
            co_await delay(10, source.token());
        } catch (const std::exception&) {
            swallowed = true;
        }
    };
    Task<> task = wait();
    run(task);
    source.cancel();
    // cancel() just marks the source, the waiting task ends in the next step.
    EXPECT_FALSE(task.isDone());
    core.step();
    EXPECT_EQ(task.status(), TaskStatus::Cancelled);
    EXPECT_FALSE(swallowed);
    EXPECT_EQ(log::troubles(), troubles);
}

TEST(Tasks, ARoutineOutlivesItsDestroyedComponent) {
    Core core;
    Ref<Object> object = scene().create("actor");
    Ref<Actor> actor = object->add<Actor>();
    scene().add(*object);
    Task<int> task = actor->Walk(3);
    Actor* raw = actor.raw();
    run(raw->WalkForever());
    scene().destroy(*object);
    // Destroying takes effect in the next step. After that the reference tests as false, though
    // the memory stays while something holds it.
    EXPECT_TRUE(object);
    core.step();
    EXPECT_FALSE(object);
    EXPECT_TRUE(raw->gone);
    // With these references gone, the actor lives on through its own routines. Walk() still writes
    // to its field after half a second.
    object = nullptr;
    actor = nullptr;
    core.run(1);
    EXPECT_EQ(task.result(), 3);
}

TEST(Tasks, WhenAllFailsWithTheFirstFailure) {
    Core core;
    auto fail = []() -> Task<> {
        co_await delay(0.1f);
        throw std::runtime_error("no");
    };
    auto slow = []() -> Task<> { co_await delay(1); };
    std::vector<Task<>> tasks;
    tasks.push_back(slow());
    tasks.push_back(fail());
    Task<> all = whenAll(std::move(tasks));
    // The failure comes after 0.1 seconds. The whole must fail by the second step and not wait for
    // the slow task, which needs a full second.
    core.step(0.1f);
    core.step(0.1f);
    EXPECT_EQ(all.status(), TaskStatus::Failed);
}

TEST(Tasks, ManyWaitersCostLittle) {
    using Clock = std::chrono::steady_clock;
    Core core;
    // The lambda captures nothing, which matters: it is gone after this statement while its
    // coroutine still waits.
    for (int i = 0; i < 10000; ++i) run([]() -> Task<> { co_await delay(1000); });
    auto quickest = Clock::duration::max();
    for (int i = 0; i < 50; ++i) {
        const auto start = Clock::now();
        core.step();
        // Taking the quickest of 50 steps keeps other load on the machine out of the measurement.
        quickest = std::min(quickest, Clock::now() - start);
    }
    EXPECT_EQ(core.scheduler->waiting(), 10000u);
    EXPECT_LT(quickest, std::chrono::milliseconds(1));
}

TEST(Tasks, ATaskMadeOfNothingHasEnded) {
    Core core;
    Task<int> none;
    EXPECT_TRUE(none.isDone());
    EXPECT_EQ(none.result(), 0);
    EXPECT_TRUE(whenAll({Task<>(), Task<>()}).isDone());
}

// Some compilers destroy twice what a braced argument holds in a co_await expression.
TEST(Tasks, WhatAnAwaitHoldsIsDestroyedOnce) {
    struct Order {
        std::shared_ptr<int> thing;
    };
    Core core;
    const auto thing = std::make_shared<int>(5);
    const auto take = [](Order) -> Task<> { co_await nextFrame(); };
    // The values come in as parameters, which live in the coroutine's frame. Captures would vanish
    // with the lambda at the end of the statement.
    run([](std::shared_ptr<int> held, auto takes) -> Task<> {
        co_await takes({held});
        co_await takes(*held == 5 ? Order{held} : Order{});
    }(thing, take));
    core.run(0.1f);
    // One reference is left, the local one. A copy destroyed twice would make the count too low, a
    // forgotten one too high.
    EXPECT_EQ(thing.use_count(), 1);
}

}  // namespace
