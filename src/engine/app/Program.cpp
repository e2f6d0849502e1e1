/*
 * Runs a game from its command line to its exit code. start builds the services, the game and the
 * scene, and end takes them down in the opposite order; a restart goes through both while the
 * engine and its window stay. The loops, one in real time and one as fast as possible, call step
 * until ended says so. Failures are recorded while the game runs and thrown as exceptions
 * afterwards.
 */
#include "engine/app/Program.h"
#include "engine/render/Drawing.h"

#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <thread>

namespace engine {
namespace {

constexpr float LongestFrame = 0.25f;  // after a hitch the game goes on where it was

// A signal handler may do very little; setting a flag of this type is allowed, and ended reads it
// before the next step.
volatile std::sig_atomic_t stopped = 0;

void stop(int) { stopped = 1; }

/// Not by the settings, for they lie there.
std::filesystem::path dataFolder(const Switches& switches) {
    return switches.data.empty() ? Folders::of(Settings()).data : switches.data;
}

// With a data folder given by the switches, hosted files lie inside it unless the settings name
// another place.
std::filesystem::path hostedFolder(const Switches& switches, const Settings& settings) {
    if (switches.data.empty()) return Folders::of(settings).hosted;
    return settings.text("folder.hosted", switches.data / "hosted");
}

}  // namespace

Program::Program(const Switches& switches, const GameState& game)
    : switches_(switches), makeGame_(game), lock_(dataFolder(switches)) {
    if (!switches_.touches.empty()) touches_ = TouchScript(switches_.touches);
    std::signal(SIGINT, stop);
    std::signal(SIGTERM, stop);
}

// Left to the members' own destruction, the game and the services would go while the scene that
// uses them still stands.
Program::~Program() { end(); }

void Program::start() {
    const std::filesystem::path data = dataFolder(switches_);
    const Settings settings(data / "settings.json");
    *state_ = {};
    services_.emplace(settings, Folders{data, hostedFolder(switches_, settings)});
    game_ = makeGame_();
    // After a restart the window is still there and is kept. A run off the screen needs one only
    // when touches are to be played.
    if (!engine_.window() && (!switches_.offscreen || !switches_.touches.empty()))
        engine_.openWindow({.title = "Gravelot", .size = switches_.size, .offscreen = switches_.offscreen});
    engine_.load(switches_.scene);
}

void Program::end() {
    engine_.unload();
    game_.reset();
    services_.reset();
}

void Program::run() {
    try {
        start();
        playing_ = touches_.play([this](const std::string& file) { pictures_.push_back(file); });
        switches_.seconds ? runFast(*switches_.seconds) : runInRealTime();
    } catch (const InputError&) {
        throwIfFailed();  // that is the cause, then
        throw;
    }
    engine_.quit();
    throwIfFailed();
    if (!playing_.isDone()) throw InputError(switches_.touches.string() + ": the time was over before its last line");
}

void Program::throwIfFailed() const {
    for (const std::string& failure : {the<Templates>().mistake(), the<RunState>().failure})
        if (!failure.empty()) throw std::runtime_error(failure);
}

bool Program::ended() const {
    // Off the screen nobody can close the window, so a recorded failure ends the run once the
    // touches are done.
    const bool isStuck = switches_.offscreen && !the<RunState>().failure.empty() && playing_.isDone();
    return stopped || isStuck || events_.closed() || !the<Templates>().mistake().empty();
}

void Program::runFast(float seconds) {
    constexpr int Rate = 60;
    clock_.emplace(DateTime::utcNow());
    // 2.5 seconds make 150 steps of a sixtieth, however long they really take. The calendar
    // follows these frames through the clock set above.
    for (long left = std::lround(seconds * Rate); left > 0 && !ended(); --left) step(1.f / Rate);
}

void Program::runInRealTime() {
    double last = the<FrameLoop>().realTime();
    while (!ended()) {
        the<Notifications>().showDue();
        if (!events_.visible()) {
            events_.waitForNext();
            events_.take();
            // Time spent hidden is dropped, or the first visible frame would have to catch up on
            // it.
            last = the<FrameLoop>().realTime();
            continue;
        }
        const double now = the<FrameLoop>().realTime();
        // After a hitch of 2 seconds the game advances by 0.25; the rest is lost, since last moves
        // on to now.
        step(std::min(float(now - last), LongestFrame));
        last = now;
        pace(now);
    }
}

void Program::step(float seconds) {
    if (engine_.window()) events_.take();
    engine_.step(seconds);
    // The list is emptied as it is taken, so each picture is written once, after the frame it was
    // asked for in.
    for (const std::string& file : std::exchange(pictures_, {})) writePng(engine_.picture(), file);
    if (playing_.isDone()) playing_.result();
    // Only here, after the engine's step has returned, can the scene be taken down without pulling
    // it from under a running frame. start clears the flag along with the rest of the state.
    if (state_->startsAgain) {
        end();
        start();
    }
}

void Program::pace(double frameStart) const {
    const int rate = screen().targetFrameRate / (GraphicsQuality::savesPower() ? 2 : 1);
    // A little early, so that the wait for the display decides where there is one.
    const double length = 0.95 / std::max(1, rate);
    const double left = frameStart + length - the<FrameLoop>().realTime();
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
}

// Returns 0 after a good run or the help text, 2 for an InputError and 1 for other exceptions.
int runApplication(int count, const char* const* arguments, const GameState& game) {
    try {
        const Switches switches = Switches::read(count, arguments);
        if (switches.help) {
            std::printf("usage: %s [switches]\n%s", arguments[0], Switches::Help);
            return 0;
        }
        Program(switches, game).run();
        return 0;
    } catch (const InputError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "the game can't go on: %s\n", error.what());
        return 1;
    }
}

}  // namespace engine
