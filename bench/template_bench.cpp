/*
 * Times three stages in the life of a window made from a template: reading the template, creating
 * objects from it, and taking a ready window from a pool onto the screen. The benchmarks share
 * Windowful, which sets up the engine and a canvas and defines the template "big" in place. Each
 * prepares before its loop whatever it does not mean to time.
 */
#include <benchmark/benchmark.h>

#include "engine/frame/Core.h"
#include "engine/graphics/Face.h"
#include "engine/input/TouchInput.h"
#include "engine/templates/Pool.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace {

struct Windowful {
    Core core;
    Interface interface;
    TouchInput touches;
    Installed<Catalogue> files{Catalogue::findFolder()};
    // Needs the catalogue's folder, so files must be declared above it.
    Face face{files->folder()};
    Installed<Templates> templates;
    Ref<Object> root = scene().create("canvas");

    Windowful() {
        root->add<Rect>();
        root->add<Canvas>();
        root->add<RayReceiver>();
        scene().add(*root);
        // 30 rows of 5 widgets
        templates->define("big", R"(<template from="window" title="Big" height="1700">
            <scroll name="list" height="1400"><list-row repeat="30" icon="🍔" label="Row $number" note="note"/></scroll>
        </template>)");
    }
};

}  // namespace

/// The first window of its kind: files are read, the plan is made.
static void ReadTemplate(benchmark::State& state) {
    Windowful game;
    for (auto _ : state) {
        // New in each round, so the template is not found ready from the round before.
        Installed<Templates> fresh;
        benchmark::DoNotOptimize(fresh->get("showcase-game"));
    }
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMillisecond);

static void CreateInstance(benchmark::State& state) {
    Windowful game;
    // Fetched before the loop; only the creation of the objects is timed.
    const Ref<Template> window = game.templates->get("big");
    for (auto _ : state) benchmark::DoNotOptimize(window->create());
    state.counters["objects"] = double(window->size());
}
BENCHMARK(CreateInstance)->Unit(benchmark::kMillisecond);

/// From the pool onto the screen, layout included.
static void OpenPooledWindow(benchmark::State& state) {
    Windowful game;
    const Ref<Pool> pool = make<Pool>("big", *scene().create("idle", &scene().root()));
    // Has the template ready before the first rent, which would otherwise carry its cost.
    game.templates->get("big");
    for (auto _ : state) {
        const Ref<Object> window = pool->rent().result();
        window->setParent(game.root.get(), false);
        window->setActive(true);
        game.core.step();
        // Giving the window back, and the frame that follows, are not part of opening it. They
        // also leave the pool with a window for the next round.
        state.PauseTiming();
        pool->giveBack(*window);
        game.core.step();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenPooledWindow)->Unit(benchmark::kMillisecond);
