#include "core/assets/PoolManager.h"
#include "support/WindowTest.h"
#include "ui/lists/UnlimitedScroller.h"

using namespace Runtime;
using engine::Ref;
using engine::Task;

namespace {

int filled = 0;

struct TestCell : engine::Component, ICell {
    int shown = -1;
    Task<> GenerateAsync(Ref<CellData> data) override {
        ++filled;
        shown = data->Index;
        return {};
    }
    Task<> CleanupAsync() override { return {}; }
    FIELDS(TestCell)
};
COMPONENT(TestCell);

struct ListsTest : WindowTest {};

TEST_F(ListsTest, ALongListShowsWhatIsSeen) {
    engine.define("test-cell", R"(<template height="100"><Rect/><TestCell/></template>)");
    engine.define("test-list", R"(<template><Rect/><Canvas/><RayReceiver/><PoolManager/>
        <list name="list" width="500" height="450" spacing="0 10"/></template>)");
    const Ref<BaseUnlimitedScroller> list = engine.load("test-list")->findBelow<BaseUnlimitedScroller>();
    const auto data = [](int count) {
        std::vector<Ref<CellData>> cells;
        for (int i = 0; i < count; ++i) cells.push_back(engine::make<CellData>(i));
        return cells;
    };
    const auto shown = [&] {
        std::vector<int> numbers;
        for (const auto& cell : list->CurrentCells()) {
            EXPECT_EQ(cell.go->get<TestCell>()->shown, cell.number);
            EXPECT_TRUE(cell.go->active());
            numbers.push_back(cell.number);
        }
        return numbers;
    };
    finish(list->Generate("test-cell", data(1000)));
    EXPECT_EQ(shown(), (std::vector{0, 1, 2, 3, 4}));
    list->JumpTo(500, JumpToMethod::Center, true);
    run(0.1f);
    EXPECT_EQ(shown(), (std::vector{498, 499, 500, 501, 502}));
    bool arrived = false;
    list->JumpTo(503, JumpToMethod::OnScreen, false, engine::Easing::Linear, 0.2f, [&] { arrived = true; });
    runUntil([&] { return arrived; }, 0.5f);
    run(0.1f);
    EXPECT_EQ(shown().back(), 503);

    finish(list->Generate("test-cell", data(1000)));
    EXPECT_EQ(shown().back(), 503) << "new data keeps the place";
    finish(list->Generate("test-cell", data(2)));
    run(0.5f);
    EXPECT_EQ(shown(), (std::vector{0, 1}));
    EXPECT_LT(filled, 40);
    finish(list->CleanupAsync());
    EXPECT_TRUE(list->CurrentCells().empty());
}

}  // namespace
