/*
 * Measures the engine without the game: a crowded stage with and without drawing, an hour of it in
 * one go, a bare start, and a heap of sleeping tasks. BusyStage builds its people and interface
 * and runs in for a second, so the benchmarks start from a scene in motion. Its step changes some
 * texts and then advances the engine, which makes every measured frame carry interface work too.
 */
#include <benchmark/benchmark.h>

#include "engine/app/Engine.h"
#include "engine/graphics/Text.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

/// Walks to and fro.
struct Walker : Component {
    // Also holds the direction: past 6 on either side the sign flips.
    float speed = 1;
    FIELDS(Walker, speed)

    void onUpdate() override {
        const vec3 place = object().localPosition() + vec3(0, 0, speed * frameTime().delta);
        if (std::abs(place.z) > 6) speed = -speed;
        object().setLocalPosition(place);
    }
};

/// A stage at its busiest: 60 walking actors, 10 workers who decide anew several times a second, 300 interface
/// elements of which 10 change in every frame.
struct BusyStage {
    // Comes first, so it is destroyed last, after the references in amounts.
    Engine engine;
    std::vector<Ref<Text>> amounts;

    BusyStage() {
        engine.load("street-showcase");
        // Looks repeat after twelve, from person-a to person-l, and rows hold ten: number 25 is a
        // person-b at x 0.5, z -1. The first sixty walk at speeds from 1 to just under 2; the last
        // ten are workers.
        for (int i = 0; i < 70; ++i) {
            const Ref<Object> person = engine.load("person-" + std::string(1, char('a' + i % 12)));
            person->get<Animator>()->defaultState = "Walk";
            person->setLocalPosition({float(i % 10) - 4.5f, 0, float(i / 10) - 3});
            if (i < 60)
                person->add<Walker>()->speed = 1 + float(i) / 60;
            else
                run(work(person));
        }
        addInterface();
        for (int i = 0; i < 60; ++i) engine.step();
    }

    static Task<> work(Ref<Object> worker) {
        const auto isNear = [worker] { return worker->position().z < 100; };
        // Never ends by itself. Turn 10 plays Idle and heads for x -3, z 2; changing goals keep
        // the path search busy.
        for (int turn = 0;; ++turn) {
            co_await waitUntil(isNear);
            worker->get<Animator>()->play(turn % 2 ? "Walk" : "Idle");
            const FoundPath way = the<PathFinder>().find(worker->position(), {float(turn % 9) - 4, 0, 2});
            for (const vec3& point : way.points) {
                worker->lookAt(point);
                worker->setPosition(point);
                co_await delay(0.1f);
            }
        }
    }

    void addInterface() {
        std::string page = "<template><Rect/><Canvas/><RayReceiver/><grid stretch=\"all\" cellSize=\"100 100\">";
        for (int i = 0; i < 100; ++i) page += "<card><icon sprite=\"coin\"/><text name=\"amount\" text=\"0\"/></card>";
        engine.define("bench-page", page + "</grid></template>");
        for (const Ref<Text>& text : engine.load("bench-page")->findAllBelow<Text>()) amounts.push_back(text);
    }

    void step() {
        const int now = int(frameTime().number);
        // With 100 amounts, frame 7 changes numbers 7, 17 and so on to 97, and frame 8 the ones
        // beside them. The texts change before the engine steps, so that step has to deal with
        // them.
        for (size_t i = 0; i < 10; ++i) amounts[(size_t(now) + i * 10) % amounts.size()]->setText(std::to_string(now));
        engine.step();
    }
};

void FrameOfABusyStage(benchmark::State& state) {
    BusyStage stage;
    for (auto _ : state) {
        stage.step();
        // Nothing is drawn here, yet the drawing order is still worked out within the measured
        // time.
        benchmark::DoNotOptimize(the<Canvases>().inDrawingOrder());
    }
}
BENCHMARK(FrameOfABusyStage)->Unit(benchmark::kMicrosecond);

void FrameOfABusyStageDrawn(benchmark::State& state) {
    BusyStage stage;
    // Takes the first picture before the clock runs.
    stage.engine.picture();
    for (auto _ : state) {
        stage.step();
        stage.engine.draw();
        readPicture({1, 1});  // waits until it is drawn
    }
}
BENCHMARK(FrameOfABusyStageDrawn)->Unit(benchmark::kMillisecond)->UseRealTime();

void HourOfABusyStageUnseen(benchmark::State& state) {
    BusyStage stage;
    for (auto _ : state)
        for (int frame = 0; frame < 3600 * 60; ++frame) stage.step();
}
BENCHMARK(HourOfABusyStageUnseen)->Unit(benchmark::kSecond)->Iterations(1);

void StartToFirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        // Built and destroyed inside the loop, so the shutdown is timed as well.
        Engine engine;
        engine.step();
        benchmark::DoNotOptimize(engine.picture());
    }
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

void FrameOf10000WaitingTasks(benchmark::State& state) {
    Core core;
    // The delay outlasts any run, so all tasks stay asleep. The lambda captures nothing, which
    // matters because it is gone while its coroutine still waits.
    for (int i = 0; i < 10000; ++i) run([]() -> Task<> { co_await delay(1e9f); });
    for (auto _ : state) core.step();
}
BENCHMARK(FrameOf10000WaitingTasks)->Unit(benchmark::kMicrosecond);

}  // namespace
