/*
 * Times one frame of the motion system under two loads: walking figures, and objects whose scale
 * is tweened. Both benchmarks fill a Stage and hand over to its frames method, which steps the
 * core and also reports the allocations per frame.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/assets/Catalogue.h"
#include "engine/frame/Core.h"
#include "engine/motion/Motion.h"
#include "engine/tween/ObjectTweens.h"

using namespace engine;

namespace {

struct Stage {
    Core core;
    Installed<Catalogue> files{Catalogue::findFolder()};
    Motion motion;

    void frames(benchmark::State& state) {
        // Runs before the count is taken, so allocations of the start are not in the figure. The
        // counter is divided by the iterations: 300 allocations in 100 frames show as 3.
        core.run(1);
        const uint64_t before = allocations();
        for (auto _ : state) core.step();
        state.counters["allocations"] =
            benchmark::Counter(double(allocations() - before), benchmark::Counter::kAvgIterations);
    }
};

/// Seventy figures walk; without posing, as when nobody looks, only their time passes.
void walkers(benchmark::State& state) {
    Stage stage;
    stage.motion.animators->setPosing(state.range(0) != 0);
    for (int i = 0; i < 70; ++i) {
        const Ref<Object> figure = scene().create("figure");
        const Ref<Object> all = scene().create("figure", figure.get());
        for (const char* part : {"body", "legLeft", "legRight"}) scene().create(part, all.get());
        // Child 0 is the body, created first in the line above. Changing the order there would
        // hang the head and arms elsewhere.
        for (const char* part : {"head", "armLeft", "armRight"}) scene().create(part, &all->child(0));
        const Ref<Animator> animator = figure->add<Animator>();
        animator->defaultState = "Walk";
        scene().add(*figure);
    }
    stage.frames(state);
}
BENCHMARK(walkers)->ArgName("posing")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

void tweens(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < 1000; ++i)
        tweenScale(scene().create("thing", &scene().root()), 2, 1).easing(Easing::InOutSine).backAndForth();
    stage.frames(state);
}
BENCHMARK(tweens)->Unit(benchmark::kMicrosecond);

}  // namespace
