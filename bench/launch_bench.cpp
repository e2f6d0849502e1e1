#include <benchmark/benchmark.h>

#include <thread>

#include "app/launch/VideoPlayerManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "engine/app/Engine.h"
#include "engine/app/Finger.h"
#include "engine/services/Services.h"

using namespace Runtime;

namespace {

/// From nothing to the home screen, in real time and drawn, as a player sees it.
void start(const std::filesystem::path& folder, bool isSeen) {
    engine::Engine engine;
    const engine::Services services(engine::Settings(), {folder / "data", folder / "hosted"});
    const engine::Installed<Singles> singles;
    if (isSeen) engine.openWindow({.title = "start", .size = {540, 960}, .offscreen = true});
    engine.load("game");
    const auto isShown = [](const char* name) { return bool(engine::finger::find(name)); };
    double last = engine::the<engine::FrameLoop>().realTime();
    while (!isShown(ScreenIds::HOME) || isShown(ActivityIds::LOADING)) {
        if (isShown("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
        const double now = engine::the<engine::FrameLoop>().realTime();
        engine.step(float(now - last));
        if (isSeen) engine.draw();
        last = now;
        const double left = 1 / 60.0 - (engine::the<engine::FrameLoop>().realTime() - now);
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
    engine.unload();
}

void StartToHomeScreen(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-start-bench";
    std::filesystem::remove_all(folder);
    if (state.range(0)) start(folder, false);  // a returning player
    for (auto _ : state) start(folder, true);
    std::filesystem::remove_all(folder);
}
BENCHMARK(StartToHomeScreen)
    ->ArgName("returning")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kSecond);

}  // namespace
