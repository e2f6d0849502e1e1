/*
 * Starts the whole game and runs it until the home screen is there and the loading screen is gone.
 * Remote values are served from memory, and the answer is registered before the game loads.
 */
#include "RunningGame.h"

#include <fstream>
#include <thread>

#include "app/ui/VideoPlayerManager.h"
#include "core/ids/WindowIds.h"
#include "engine/app/Finger.h"

using namespace Runtime;

namespace {

// The body is taken by value, so the coroutine owns it for as long as it runs.
engine::Task<engine::HttpResponse> Answer(std::string body) { co_return engine::HttpResponse{200, std::move(body)}; }

// Without remote values nothing is written and the settings stay at their defaults.
engine::Settings SettingsIn(const std::filesystem::path& folder, bool hasRemote) {
    if (!hasRemote) return {};
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "settings.json") << R"({"remote.url": "local:remote"})";
    return engine::Settings(folder / "settings.json");
}

}  // namespace

RunningGame::RunningGame(const std::filesystem::path& folder, bool isSeen, std::string remote)
    : services(SettingsIn(folder, !remote.empty()), {folder / "data", folder / "hosted"}) {
    if (!remote.empty())
        engine::the<engine::Http>().answer("local:remote", [remote](engine::HttpRequest) { return Answer(remote); });
    if (isSeen) engine.openWindow({.title = "start", .size = {540, 960}, .offscreen = true});
    engine.load("game");
    const auto isShown = [](const char* name) { return bool(engine::finger::find(name)); };
    double last = engine::the<engine::FrameLoop>().realTime();
    while (!isShown(ScreenIds::HOME) || isShown(ActivityIds::LOADING)) {
        // A cut scene would hold up the home screen, so it is stopped as soon as it can be
        // skipped.
        if (isShown("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
        const double now = engine::the<engine::FrameLoop>().realTime();
        engine.step(float(now - last));
        if (isSeen) engine.draw();
        last = now;
        // A frame that took 10 ms sleeps for about 6.7 more; one above 16.7 ms goes on at once,
        // and the next step gets the longer time.
        const double left = 1 / 60.0 - (engine::the<engine::FrameLoop>().realTime() - now);
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

RunningGame::~RunningGame() { engine.unload(); }

void RunningGame::draw() {
    engine.draw();
    engine::readPicture({1, 1});
}
