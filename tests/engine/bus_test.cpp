/*
 * Tests the Hub, which brings a published message to the handlers of its channel, made up of the
 * message's type and a scope value. Handlers write letters or ids into one string, so its contents
 * show who was called and in what order. The cases go from separate channels, through subscribing
 * and disposing during a publish, to publishing that waits for tasks.
 */
#include "engine/bus/Hub.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/frame/Core.h"

using namespace engine;

namespace {

struct DataScope {};
struct ShopScope {};
enum class Group { Daily, Weekly };
struct Sold {
    int id = 0;
};

struct Bus : testing::Test {
    Core core;
    Hub hub;
    std::string calls;
    auto note(char name) {
        return [this, name] { calls += name; };
    }
};

TEST_F(Bus, KeepsChannelsApart) {
    auto record = [this](const Sold& sold) { calls += std::to_string(sold.id); };
    hub.subscribe<Sold>(DataScope{}, record);
    hub.subscribe<Sold>(Group::Daily, note('d'));
    hub.publish(ShopScope{}, Sold{1});
    hub.publish(Group::Weekly, Sold{2});
    // Here the group is the message and not the scope, so the handler for Sold in Group::Daily
    // stays silent.
    hub.publish(DataScope{}, Group::Daily);
    EXPECT_EQ(calls, "");
    hub.publish(DataScope{}, Sold{3});
    hub.publish(Group::Daily, Sold{4});
    EXPECT_EQ(calls, "3d");
}

TEST_F(Bus, HandlersMayChangeTheListWhileItIsWalked) {
    Subscriptions holder;
    Subscription own;
    Subscription later;
    // The first handler writes "a", removes itself and "l", adds "n" and publishes again. The
    // inner round gives "zn", then the outer one goes on with "z" and passes over the newcomer,
    // which makes "aznz".
    own = hub.subscribe<Sold>(DataScope{}, [&](const Sold& sold) {
        calls += 'a';
        own.dispose();
        later.dispose();
        holder += hub.subscribe<Sold>(DataScope{}, note('n'));
        if (sold.id > 0) hub.publish(DataScope{}, Sold{0});
    });
    later = hub.subscribe<Sold>(DataScope{}, note('l'));
    // Letting go of the returned subscription doesn't end it: "z" is still called.
    hub.subscribe<Sold>(DataScope{}, note('z'));
    hub.publish(DataScope{}, Sold{1});
    EXPECT_EQ(calls, "aznz");
    calls.clear();
    holder.dispose();
    hub.publish(DataScope{}, Sold{1});
    EXPECT_EQ(calls, "z");
}

TEST_F(Bus, AHolderOutlivesTheHub) {
    Subscriptions holder;
    {
        Hub other;
        // The hub is disposed inside its own handler, so "x" and the second publish stay silent.
        // The holder then has to cope with a hub that is destroyed.
        holder += other.subscribe<Sold>(DataScope{}, [&] {
            other.dispose();
            calls += 'o';
        });
        holder += other.subscribe<Sold>(DataScope{}, note('x'));
        other.publish(DataScope{}, Sold{});
        other.publish(DataScope{}, Sold{});
    }
    holder.dispose();
    EXPECT_EQ(calls, "o");
}

TEST_F(Bus, WaitsForEveryHandlerAndReportsTheFirstFailure) {
    // This failure must not keep the slow handler from running; it shows in the task's status once
    // both are through.
    Subscription fails = hub.subscribe<Sold>(DataScope{}, [] { throw std::runtime_error("no"); });
    Subscription slow = hub.subscribe<Sold>(DataScope{}, [this](Sold sold) -> Task<> {
        calls += 's';
        co_await delay(0.5f);
        calls += std::to_string(sold.id);
    });
    Task<> all = hub.publishAsync(DataScope{}, Sold{7});
    slow.dispose();  // what runs goes on
    core.step(0.1f);
    EXPECT_EQ(calls, "s");
    EXPECT_FALSE(all.isDone());
    core.step(0.5f);
    EXPECT_EQ(calls, "s7");
    EXPECT_EQ(all.status(), TaskStatus::Failed);

    fails.dispose();
    // A handler that finishes at once completes the whole task without a step.
    hub.subscribe<Sold>(DataScope{}, []() -> Task<> { co_return; });
    EXPECT_EQ(hub.publishAsync(DataScope{}, Sold{}).status(), TaskStatus::Completed);

    CancelSource source;
    source.cancel();
    EXPECT_EQ(hub.publishAsync(DataScope{}, Sold{}, source.token()).status(), TaskStatus::Cancelled);
}

}  // namespace
