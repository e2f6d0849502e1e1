/*
 * Checks TimeManager against a clock the tests move by hand, both for interval arithmetic and for
 * calling registered listeners each frame. The fixture puts the manager into a scene and feeds
 * DateTime from its own field; frames come from the engine core. Listeners get no ticks until
 * StartUpdateTime was called.
 */
#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/frame/Core.h"

using namespace Runtime;
using engine::DateTime;

namespace {

struct Counter : engine::Shared, IUpdateTime {
    int ticks = 0;
    std::function<void()> action;
    void UpdateTime(float) override {
        // Counted before the action runs, so a tick whose action throws is still counted.
        ++ticks;
        if (action) action();
    }
};

struct Clock : testing::Test {
    engine::Core core;
    engine::Installed<Singles> singles;
    DateTime now = DateTime(2026, 3, 2, 0, 0, 0, DateTime::Mark::Utc);
    TimeManager* time = nullptr;

    Clock() {
        DateTime::setClock([this] { return now; });
        engine::Ref<engine::Object> object = engine::scene().create("time");
        object->add<TimeManager>();
        engine::scene().add(*object);
        time = &Get<TimeManager>();
    }
    // The clock function holds this fixture's address, so it must be removed before the fixture is
    // gone.
    ~Clock() override { DateTime::setClock({}); }
};

TEST_F(Clock, TellsIntervals) {
    time->StartUpdateTime();
    EXPECT_EQ(time->RemainTimeToNextInterval(86400), 86400);
    const DateTime start = now + engine::TimeSpan::fromSeconds(10);
    // The start lies 10 seconds ahead, so the first interval of 100 ends in 110.
    EXPECT_EQ(time->RemainTimeToNextIntervalWithStartPoint(100, start), 110);
    EXPECT_EQ(time->NowInIntervalWithStartPoint(100, start), 0);
    EXPECT_EQ(time->RemainTimeToNextInterval(0), 0);
    const int64_t day = time->NowInInterval(86400, 3600);
    now += engine::TimeSpan::fromHours(23);
    // Without the offset of 3600 both moments would fall on the same day; it puts the day's border
    // between them.
    EXPECT_EQ(time->NowInInterval(86400, 3600), day + 1);
    time->HasServerTime = true;
    time->ServerTimeDeltaInSeconds = 30;
    EXPECT_EQ((time->Now() - now).totalSeconds(), 30);
}

TEST_F(Clock, PumpsInSpiteOfFailuresAndChanges) {
    auto failing = engine::make<Counter>(), other = engine::make<Counter>();
    failing->action = [] { throw std::runtime_error("on purpose"); };
    time->RegisterUpdateTime(failing);
    time->RegisterUpdateTime(other);
    // Registering twice must not tick twice: the counts of both listeners are compared below.
    time->RegisterUpdateTime(other);
    core.step();
    EXPECT_EQ(other->ticks, 0);
    time->StartUpdateTime();
    auto sink = engine::log::setSink({});
    core.run(1);
    EXPECT_EQ(other->ticks, failing->ticks);
    EXPECT_GT(other->ticks, 50);
    // The listener removes itself during the pass that calls it, so of the two steps only the
    // first still ticks it.
    other->action = [&] { time->UnRegisterUpdateTime(other); };
    const int before = other->ticks;
    core.step();
    core.step();
    EXPECT_EQ(other->ticks, before + 1);
    engine::log::setSink(sink);
}

}  // namespace
