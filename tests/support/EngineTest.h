#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <source_location>

#include "engine/app/Engine.h"
#include "engine/app/Finger.h"
#include "engine/app/GameClock.h"
#include "engine/base/Log.h"
#include "engine/number/BigInt.h"

namespace engine {

inline void PrintTo(const BigInt& number, std::ostream* out) { *out << number.toString(); }

/// Everything that one test changed for the program, put back when it ends. Hears the log meanwhile.
class TestWorld {
public:
    TestWorld();
    ~TestWorld();
    TestWorld(const TestWorld&) = delete;
    TestWorld& operator=(const TestWorld&) = delete;

    std::vector<std::string> expected;  ///< warnings and errors to come

private:
    void hear(log::Level level, std::string_view message);
    log::Sink before_;
    GameClock clock_{DateTime(2026, 6, 3, 12, 0, 0, DateTime::Mark::Utc)};
};

/// The whole engine without a screen, stepped frame by frame. The calendar's clock follows the game's, chance is the
/// same each time, and every warning or error in the log fails the test unless it was announced.
///
///     TEST_F(SettingsTest, CloseByTheirButton) {
///         tap("home/_settingsBtn");
///         runUntil([&] { return find("ui-modal-settings"); });
///         savePicture("settings");               // build/pictures/settings.png
///         tap("ui-modal-settings/_closeBtn");    // places are explained in engine/app/Finger.h
///     }
class EngineTest : public testing::Test {
protected:
    using Place = std::source_location;

    /// Starts with a scene of the assets folder, or with an empty one.
    explicit EngineTest(const std::string& scene = "") {
        if (!scene.empty()) engine.load(scene);
    }

    /// One frame. It lasts its time while disks or servers are at work, which else would be slower than the game.
    void step(float seconds = 1 / 60.f);
    void run(float seconds);
    /// Steps until a condition holds. After `limit` seconds of game time the test fails and goes on.
    bool runUntil(const std::function<bool()>& condition, float limit = 10, Place place = Place::current());
    /// Steps until a task has ended and answers its result; its failure is the test's.
    template <class T>
    T finish(Task<T> task, float limit = 60, Place place = Place::current()) {
        runUntil([&] { return task.isDone(); }, limit, place);
        return task.result();
    }

    static Ref<Object> find(std::string_view control) { return finger::find(control); }
    void tap(const std::string& where, Place place = Place::current()) { finish(finger::tap(where), 60, place); }
    void doubleTap(const std::string& where, Place place = Place::current()) {
        finish(finger::doubleTap(where), 60, place);
    }
    void tapAt(const vec3& place);  ///< of the world, as the main camera shows it
    void hold(const std::string& where, float seconds, Place place = Place::current()) {
        finish(finger::hold(where, seconds), 60 + seconds, place);
    }
    void drag(const std::string& from, const std::string& to, Place place = Place::current()) {
        finish(finger::drag(from, to), 60, place);
    }
    void pressBack() { finish(finger::pressBack()); }

    /// Writes what the game looks like now to build/pictures, for people to look at.
    void savePicture(const std::string& name);

    /// The test expects a warning or error that contains this text.
    void expectTrouble(std::string text) { world.expected.push_back(std::move(text)); }

    TestWorld world;
    Engine engine;
};

}  // namespace engine
