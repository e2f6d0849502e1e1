/*
 * Steps the engine for tests and makes the log part of their verdict. TestWorld listens from its
 * construction to its destruction: unannounced trouble fails the test, and so does announced
 * trouble that never came. The waiting methods all rest on step() and count game time, which
 * passes faster than real time.
 */
#include "support/EngineTest.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "engine/camera/Camera.h"
#include "engine/number/Random.h"
#include "engine/task/Worker.h"

namespace engine {

TestWorld::TestWorld() {
    before_ = log::setSink([this](log::Level level, std::string_view message) { hear(level, message); });
    Random::seed(1);
}

TestWorld::~TestWorld() {
    for (const std::string& text : expected) ADD_FAILURE() << "the log never said: " << text;
    log::setSink(before_);
}

void TestWorld::hear(log::Level level, std::string_view message) {
    if (level == log::Level::Info) return;
    // One announcement is used up by one message, so trouble that is logged twice must be
    // announced twice.
    const auto match = std::find_if(expected.begin(), expected.end(),
                                    [&](const std::string& text) { return message.find(text) != message.npos; });
    if (match == expected.end())
        ADD_FAILURE() << "in the log: " << message;
    else
        expected.erase(match);
}

void EngineTest::step(float seconds) {
    using Clock = std::chrono::steady_clock;
    engine.step(seconds);
    // Real time is spent only while workers are busy, and at most the length of the frame, about
    // 17 ms by default.
    for (const auto end = Clock::now() + std::chrono::duration<float>(seconds); Clock::now() < end;) {
        if (Worker::underway() == 0) return;
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

void EngineTest::run(float seconds) {
    // Whole frames at 60 a second: 1.2 seconds are 72 steps.
    for (long left = std::lround(seconds * 60); left > 0; --left) step();
}

bool EngineTest::runUntil(const std::function<bool()>& condition, float limit, Place place) {
    const double end = frameTime().unscaledTime + limit;
    // With a limit of 10 seconds, the short sleeps begin after 5.
    const double late = end - limit / 2;
    while (!condition()) {
        if (frameTime().unscaledTime >= end) {
            ADD_FAILURE_AT(place.file_name(), int(place.line())) << "not within " << limit << " seconds";
            return false;
        }
        step();
        // Game time runs so much faster than real time that services on other threads may need a moment.
        if (frameTime().unscaledTime > late) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return true;
}

void EngineTest::tapAt(const vec3& place) { finish(finger::tap(vec2(mainCamera()->worldToScreen(place)))); }

void EngineTest::savePicture(const std::string& name) {
    const std::filesystem::path folder = engine.assets().parent_path() / "build" / "pictures";
    std::filesystem::create_directories(folder);
    writePng(engine.picture(), folder / (name + ".png"));
}

}  // namespace engine
