/*
 * Measures a list of 10,000 rows that jumps ten rows further in each frame. The rows are defined
 * as templates, the list is generated to its end before the clock runs, and each jump makes the
 * scroller fill cells with other data.
 */
#include <benchmark/benchmark.h>

#include "core/Get.h"
#include "engine/app/Engine.h"
#include "engine/graphics/Text.h"
#include "ui/lists/UnlimitedScroller.h"

using namespace engine;
using namespace Runtime;

namespace {

struct NumberedRow : Component, ICell {
    Ref<Text> words;
    // Called with the data a cell is to show. The text is set at once, so there is nothing to wait
    // for.
    Task<> GenerateAsync(Ref<CellData> data) override {
        words->setText("Row " + std::to_string(data->Index));
        return {};
    }
    Task<> CleanupAsync() override { return {}; }
    FIELDS(NumberedRow, words)
};
COMPONENT(NumberedRow);

void ScrollingByOneScreenAFrame(benchmark::State& state) {
    Installed<Singles> singles;
    Engine engine;
    engine.define("bench-row", R"(<template from="list-row" icon="coin"><NumberedRow words="@words/label"/>
                                    <text text="5.2K"/></template>)");
    engine.define("bench-list",
                  R"(<template><Rect/><Canvas/><PoolManager/><list width="1000" height="1700"/></template>)");
    const Ref<BaseUnlimitedScroller> list = engine.load("bench-list")->findBelow<BaseUnlimitedScroller>();
    std::vector<Ref<CellData>> rows;
    for (int i = 0; i < 10000; ++i) rows.push_back(make<CellData>(i));
    const Task<> generated = list->Generate("bench-row", rows);
    while (!generated.isDone()) engine.step();
    generated.result();
    int row = 0;
    for (auto _ : state) {
        // Goes 10, 20 and so on to 9990 and then back to 0, so the index stays within the rows.
        list->JumpTo(row = (row + 10) % 10000);
        engine.step();
        benchmark::DoNotOptimize(the<Canvases>().inDrawingOrder());
    }
    // Shows how many row objects serve the 10,000 entries.
    state.counters["cells"] = double(scene().findAll<NumberedRow>(true).size());
}
BENCHMARK(ScrollingByOneScreenAFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
