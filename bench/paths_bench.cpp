/*
 * Times single path searches on a grid with 24 box obstacles. The argument bounds how far the goal
 * lies from the start: 6 for short ways, 40 for long ones.
 */
#include <benchmark/benchmark.h>

#include "engine/frame/Core.h"
#include "engine/paths/PathFinder.h"
#include "engine/paths/WalkGrid.h"
#include "engine/physics/BoxCollider.h"

using namespace engine;

namespace {

/// A stage with rows of counters; the ways lead from one corner to another, or between neighbours.
void findPath(benchmark::State& state) {
    Core core;
    const int obstacles = layerNamed("Obstacle");
    scene().create("grid", &scene().root())->add<WalkGrid>();
    for (int i = 0; i < 24; ++i) {
        Ref<Object> object = scene().create("counter", &scene().root());
        // Three columns and eight rows: counter 0 stands at x -4, z -12 and counter 23 at x 4, z
        // 12.5.
        object->setLocalPosition({float(i % 3) * 4 - 4, 0.5f, float(i / 3) * 3.5f - 12});
        object->setLayer(obstacles);
        object->add<BoxCollider>()->size = {i % 2 ? 2.5f : 3.4f, 1, 1};
    }
    PathFinder finder;
    // Comes after the colliders are in place, so that the scan can find them.
    finder.rescan();
    const float reach = float(state.range(0));
    uint32_t chance = 1;
    // The fixed seed repeats the same sequence in each run. The result lies around zero: a size of
    // 13 gives -6.5 up to 6.5.
    const auto random = [&](float size) {
        chance = chance * 1664525 + 1013904223;
        return (float(chance >> 8) / float(1 << 24) - 0.5f) * size;
    };
    for (auto _ : state) {
        const vec3 start(random(13), 0, random(29));
        benchmark::DoNotOptimize(finder.find(start, start + vec3(random(reach), 0, random(reach))));
    }
}
BENCHMARK(findPath)->Arg(6)->Arg(40)->Unit(benchmark::kMicrosecond);

}  // namespace
