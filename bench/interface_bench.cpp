/*
 * Measures layout and text of the interface alone, without the game and without drawing. Screenful
 * sets up the parts the interface needs and a root canvas; its static helpers build widgets, cards
 * and grids that a benchmark then hangs into the scene. Its step runs a frame and asks for the
 * drawing order.
 */
#include <benchmark/benchmark.h>

#include "engine/controls/Button.h"
#include "engine/frame/Core.h"
#include "engine/graphics/Face.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/input/TouchInput.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutGroups.h"

using namespace engine;

namespace {

// Members are built from top to bottom, so root is created once the core and the interface stand.
struct Screenful {
    Face face{"assets"};
    Core core;
    Interface interface;
    TouchInput touches;
    Ref<Object> root = scene().create("canvas");

    Screenful() {
        root->add<Rect>();
        root->add<Canvas>();
        root->add<RayReceiver>();
        scene().add(*root);
    }
    // Adds the Rect first and then the parts in the order given. Without a parent the object stays
    // loose, and the caller places it.
    template <class... Parts>
    static Ref<Object> widget(Object* parent, vec2 size) {
        const Ref<Object> object = scene().create("widget");
        object->add<Rect>()->sizeDiff = size;
        (object->add<Parts>(), ...);
        if (const Ref<Image> image = object->get<Image>()) image->setSprite(the<Sprites>().find("panel"));
        if (parent) object->setParent(parent, false);
        return object;
    }
    /// A panel with an icon, two texts and a button: 6 widgets.
    static Ref<Object> card() {
        const Ref<Object> card = widget<Image, Column>(nullptr, {170, 150});
        widget<Image>(card.get(), {40, 40});
        widget<Text>(card.get(), vec2(100))->get<Text>()->setText("Fresh bread");
        widget<Text>(card.get(), vec2(100))->get<Text>()->setText("12.5K");
        const Ref<Object> button = widget<Image, Button>(card.get(), {150, 40});
        widget<Text>(button.get(), {150, 40})->get<Text>()->setText("buy");
        return card;
    }
    // The grid is filled before it joins the scene, so the caller adds the whole tree in one go.
    static Ref<Object> cards(int count) {
        const Ref<Object> grid = widget<Grid>(nullptr, {1080, 1900});
        grid->get<Grid>()->cellSize = {170, 110};
        for (int i = 0; i < count; ++i) card()->setParent(grid.get(), false);
        return grid;
    }
    void step() {
        core.step();
        benchmark::DoNotOptimize(interface.canvases->inDrawingOrder());
    }
};

void FrameOf600WidgetsWith5ChangingTexts(benchmark::State& state) {
    Screenful screen;
    scene().add(*Screenful::cards(100), screen.root.get());
    auto texts = screen.root->findAllBelow<Text>(true);
    // Gets the first layout of all widgets out of the way before the measurement.
    screen.step();
    int count = 0;
    for (auto _ : state) {
        ++count;
        // Of the 300 texts, numbers 1, 51, 101, 151 and 201 change. They swing between "7" and
        // something like "10002", so both the content and the width differ from the frame before.
        for (size_t i = 0; i < 5; ++i) texts[i * 50 + 1]->setText(std::to_string(count % 2 ? 7 : 10000 + count));
        screen.step();
    }
    // Read after the loop, so it describes the last frame.
    state.counters["quads"] = double(screen.root->get<Canvas>()->picture().quads().size());
}
BENCHMARK(FrameOf600WidgetsWith5ChangingTexts)->Unit(benchmark::kMicrosecond);

void OpeningAPooledWindowOf150Widgets(benchmark::State& state) {
    Screenful screen;
    const Ref<Object> window = Screenful::cards(25);
    // Hidden before it is added, so the first round opens it just as the later ones do.
    window->setActive(false);
    scene().add(*window, screen.root.get());
    for (auto _ : state) {
        window->setActive(true);
        screen.step();
        // Closing is left out of the time. It still needs a frame of its own, or the interface
        // would never see the window closed between two openings.
        state.PauseTiming();
        window->setActive(false);
        screen.step();
        state.ResumeTiming();
    }
}
BENCHMARK(OpeningAPooledWindowOf150Widgets)->Unit(benchmark::kMicrosecond);

void FrameOf100MovingLabelsInTheWorld(benchmark::State& state) {
    Screenful screen;
    std::vector<Ref<Object>> labels;
    for (int i = 0; i < 100; ++i) {
        const Ref<Object> label = Screenful::widget<Canvas>(nullptr, {200, 60});
        // Each label is a canvas of its own, so this is the cost of a hundred small canvases and
        // not of one large one.
        label->get<Canvas>()->mode = CanvasMode::World;
        Screenful::widget<Text>(label.get(), {200, 60})->get<Text>()->setText("Guest");
        scene().add(*label);
        labels.push_back(label);
    }
    float time = 0;
    for (auto _ : state) {
        // Time moves on in every round, so no label ever stays where it was.
        time += 0.01f;
        for (size_t i = 0; i < labels.size(); ++i) labels[i]->setPosition({time, float(i), 0});
        screen.step();
    }
}
BENCHMARK(FrameOf100MovingLabelsInTheWorld)->Unit(benchmark::kMicrosecond);

}  // namespace
