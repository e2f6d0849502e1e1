/*
 * Measures a frame of a crowded street in two ways. crowdDrawn steps the game, draws it and waits
 * for the picture, so the graphics work is included. crowdCollected steps the game and only
 * gathers what the renderers would draw, and counts the allocations of that. Both start from the
 * same Crowd, which has already run and drawn once.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/motion/Motion.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace {

/// A street with sixty people walking, 540 x 960 pixels.
struct Crowd {
    // Declared first, so the window is there before the members that draw and goes after them.
    Window window{{.title = "bench", .size = {540, 960}, .offscreen = true}};
    Core core;
    Installed<Catalogue> files{Catalogue::findFolder()};
    Motion motion;
    Interface interface;
    // Looks up the installed catalogue, so it has to stay below files.
    Face face{the<Catalogue>().folder()};
    Installed<Templates> templates;
    CanvasPainter canvases;
    WorldRenderer renderer{&canvases.painter()};

    Crowd() {
        scene().add(*templates->get("street-showcase")->create());
        for (int i = 0; i < 46; ++i) {  // beside those of the street
            // The letters go round from a to l: person 13 is again a "person-b". With eight to a
            // row, person 45 stands at x 1.5, z 4.5.
            const Ref<Object> person = templates->get("person-" + std::string(1, char('a' + i % 12)))->create();
            person->get<Animator>()->defaultState = "Walk";
            person->setLocalPosition({float(i % 8) - 3.5f, 0, float(i / 8) * 2.5f - 8});
            scene().add(*person);
        }
        core.run(1);
        // Drawing once here keeps the cost of the first picture out of the timed loop.
        draw();
    }
    void draw() {
        canvases.begin();
        renderer.draw(window.size());
        readPicture({1, 1});  // waits for the picture
    }
};

void crowdDrawn(benchmark::State& state) {
    Crowd crowd;
    for (auto _ : state) {
        crowd.core.step();
        crowd.draw();
    }
    state.counters["triangles"] = double(crowd.renderer.triangles());
}
// Real time, because waiting for the graphics card uses hardly any processor time.
BENCHMARK(crowdDrawn)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The game's side of the same: what moves and what is handed to the graphics driver.
void crowdCollected(benchmark::State& state) {
    Crowd crowd;
    Drawing drawing;
    const auto collect = [&] {
        crowd.core.step();
        drawing.begin(*mainCamera(), 960);
        for (Renderer* renderer : Renderer::running()) renderer->draw(drawing);
        drawing.forget();
    };
    // One round before the count, so that what is allocated only the first time is not charged to
    // the frames.
    collect();
    const uint64_t before = allocations();
    for (auto _ : state) collect();
    state.counters["allocations"] =
        benchmark::Counter(double(allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(crowdCollected)->Unit(benchmark::kMicrosecond);

}  // namespace
