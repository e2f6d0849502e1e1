/*
 * Checks a scrolling list that keeps cells only for what is in view. ListsTest builds a list from
 * markup, gives it numbered data and jumps about in it, and shown() compares each live cell with
 * the data and the place it should have. TestCell reports what it was filled with and can be made
 * slow, which lets requests, jumps and clean-ups overlap. Several tests also look for cells that
 * didn't get back to the pool. The last test is about the cache alone.
 */
#include <random>

#include "core/assets/PoolManager.h"
#include "support/WindowTest.h"
#include "ui/lists/UnlimitedScroller.h"

using namespace Runtime;
using engine::Ref;
using engine::Task;

namespace {

using Numbers = std::vector<int>;

struct TestCell : engine::Component, ICell {
    // -1 stands for a clean cell, so it must be -1 before each filling and again after the
    // clean-up.
    int shown = -1, fills = 0;
    ScrollerPanelSide cameFrom = ScrollerPanelSide::NoSide;
    // Shared by all cells, and when empty they change at once.
    static inline std::function<int()> frames;  ///< that the next step takes

    Task<> GenerateAsync(Ref<CellData> data) override {
        EXPECT_EQ(shown, -1) << "filled again without a clean-up";
        ++fills;
        return become(data->Index);
    }
    Task<> CleanupAsync() override { return become(-1); }
    Task<> become(int value) {
        // The old value stays until the frames have passed: with 3 from frames(), a cell shows its
        // new number after the third frame.
        for (int left = frames ? frames() : 0; left > 0; --left) co_await engine::nextFrame();
        shown = value;
    }
    void OnBecomeVisible(ScrollerPanelSide side) override { cameFrom = side; }
    FIELDS(TestCell)
};
COMPONENT(TestCell);

struct ListsTest : WindowTest {
    Ref<BaseUnlimitedScroller> list;
    int firstValue = 0;

    // The function is static and outlives the test, while the one set by the test with slow cells
    // refers to that test's locals.
    ~ListsTest() override { TestCell::frames = {}; }

    void make(const std::string& widget) {
        engine.define("test-cell", R"(<template width="100" height="100"><Rect/><TestCell/></template>)");
        engine.define("test-list", "<template><Rect/><Canvas/><RayReceiver/><PoolManager/>" + widget + "</template>");
        list = engine.load("test-list")->findBelow<BaseUnlimitedScroller>();
    }
    Task<> generate(int count, int first = 0) {
        // Kept for shown(), which expects cell n to show first + n. With first = 100, cell 3 must
        // show 103, so data left from an earlier request is noticed.
        firstValue = first;
        std::vector<Ref<CellData>> cells;
        for (int i = 0; i < count; ++i) cells.push_back(engine::make<CellData>(first + i));
        return list->Generate("test-cell", cells);
    }
    void jump(int index, JumpToMethod method = JumpToMethod::Center) {
        list->JumpTo(index, method);
        step();
    }
    /// The live cells, each of which must show its data in its place; cells are 100 wide and high, 10 apart.
    Numbers shown() {
        step();
        Numbers numbers;
        for (const auto& cell : list->CurrentCells()) {
            EXPECT_EQ(cell.go->get<TestCell>()->shown, firstValue + cell.number);
            const engine::Rect& rect = *engine::Rect::of(*cell.go);
            EXPECT_TRUE(cell.go->activeInScene() && !rect.hidden());
            const int columns = list->CellPerRow();
            // Cells are 100 wide with a gap of 10, and the position is their middle. In four
            // columns cell 6 is in column 2 of row 1, so x is 2 * 110 + 50 = 270 and y is -110 -
            // 50 = -160.
            EXPECT_NEAR(cell.go->localPosition().x, cell.number % columns * 110 + 50, 0.1) << cell.number;
            EXPECT_NEAR(cell.go->localPosition().y, cell.number / columns * -110 - 50, 0.1) << cell.number;
            numbers.push_back(cell.number);
        }
        return numbers;
    }
    // Takes in the cells that lie in the pool, unlike CurrentCells.
    static auto allCells() { return engine::scene().findAll<TestCell>(true); }
};

TEST_F(ListsTest, AWindowThatOpensJumpsBeforeItIsLaidOut) {
    make(R"(<column width="100" height="450"><list gap="10"><LayoutElement flexibleHeight="1"/></list></column>)");
    const auto open = [&]() -> Task<> {
        co_await generate(1000);
        // No frame has passed since the filling, so the column may not have given the list its
        // height yet; the jump must still land right.
        list->JumpTo(500);
    };
    finish(open());
    // The middle of row 500 is at 55050, so 450 of height show 54825 to 55275. Row 498 ends at
    // 54880 and row 502 begins at 55220, so both are partly seen.
    EXPECT_EQ(shown(), (Numbers{498, 499, 500, 501, 502}));
}

TEST_F(ListsTest, AListThatOpensScrolledDownIsFilledEachTime) {
    make(R"(<column width="100" height="450"><list gap="10"><LayoutElement flexibleHeight="1"/></list></column>)");
    const auto open = [&]() -> Task<> {
        co_await generate(1000);
        list->JumpTo(500);
    };
    for (const bool isClosed : {false, true, true}) {
        finish(open());
        EXPECT_EQ(shown(), (Numbers{498, 499, 500, 501, 502})) << isClosed;
        // The second and third rounds clean up while the list is inactive, as when its window is
        // closed first. The next opening must fill it nonetheless.
        if (isClosed) list->object().setActive(false);
        finish(list->CleanupAsync());
        list->object().setActive(true);
    }
}

TEST_F(ListsTest, ALongListShowsWhatIsSeen) {
    make(R"(<list width="100" height="450" gap="10"/>)");
    finish(generate(1000));
    EXPECT_EQ(shown(), (Numbers{0, 1, 2, 3, 4}));
    jump(500);
    EXPECT_EQ(shown(), (Numbers{498, 499, 500, 501, 502}));
    bool arrived = false;
    // OnScreen scrolls only as far as needed, so row 503 ends up as the last one and enters from
    // the bottom.
    list->JumpTo(503, JumpToMethod::OnScreen, false, engine::Easing::Linear, 0.2f, [&] { arrived = true; });
    runUntil([&] { return arrived; }, 0.5f);
    EXPECT_EQ(shown().back(), 503);
    EXPECT_EQ(list->CurrentCells().back().go->get<TestCell>()->cameFrom, ScrollerPanelSide::Bottom);

    finish(generate(1000, 5000));
    EXPECT_EQ(shown().back(), 503) << "new data keeps the place";
    // 250 jumps, each to rows not seen before, may not create a cell each: those that leave have
    // to be used again.
    for (int row = 0; row < 1000; row += 4) jump(row);
    EXPECT_LE(allCells().size(), 10u) << "more cells than fit twice";
    // The list stands far below the end of the new data and has to come back to its beginning.
    finish(generate(2));
    EXPECT_EQ(shown(), (Numbers{0, 1}));
    finish(generate(0));
    EXPECT_EQ(shown(), Numbers{});
    finish(list->CleanupAsync());
    for (const auto& cell : allCells()) {
        EXPECT_EQ(cell->shown, -1);
        EXPECT_EQ(cell->object().findAbove<BaseUnlimitedScroller>(), nullptr) << "not back in the pool";
    }
}

TEST_F(ListsTest, NoRowComesBackBlankOrOld) {
    make(R"(<list width="100" height="250" gap="10"/>)");
    for (const int cacheSize : {-1, 0, 2}) {
        list->SetCacheSize(cacheSize);
        for (const int first : {0, 100}) {
            finish(generate(30, first));
            // Goes down and back again, so that rows return soon after they have left, from the
            // cache if there is one.
            for (const int row : {3, 5, 7, 9, 7, 5, 3, 5}) {
                jump(row);
                EXPECT_EQ(shown(), (Numbers{row - 1, row, row + 1})) << cacheSize;
            }
        }
        // The front cell holds row 4. Jumping to 6 shows rows 5 to 7 and lets it go, and jumping
        // back to 5 needs row 4 again. With a cache the same cell returns unfilled; with size 0 it
        // has been filled anew.
        const Ref<TestCell> cell = list->CurrentCells().front().go->get<TestCell>();
        const int fills = cell->fills;
        jump(6);
        jump(5);
        EXPECT_EQ(cell->fills == fills, cacheSize != 0) << "a cached cell keeps what it shows";
        list->Clear();
    }
}

TEST_F(ListsTest, SlowCellsEndUpWithTheirLatestData) {
    // The fixed seed gives the same numbers in each run, so that a failure can be repeated.
    std::mt19937 chance(1);
    const auto below = [&](int limit) { return int(chance() % unsigned(limit)); };
    TestCell::frames = [&] { return below(4); };
    for (const char* widget :
         {R"(<list width="100" height="250" gap="10"/>)", R"(<list-across width="250" height="100" gap="10"/>)",
          R"(<list-grid width="250" height="250" cellSize="100 100" gap="10 10" horizontal="true"
                                             matchContentWidth="false" cellPerRow="5" horizontalAlignment="Left"/>)"}) {
        SCOPED_TRACE(widget);
        make(widget);
        for (int round = 0; round < 100 && !HasFailure(); ++round) {
            list->SetCacheSize(below(5) - 1);
            int count = 0;
            for (int move = 0; move < 6; ++move) {
                // The first move of a round always brings new data; later ones do so one time in
                // three. Nothing waits for the request, so it may overlap with those before it. A
                // count of 0 is possible as well.
                if (move == 0 || below(3) == 0) {
                    count = below(40);
                    engine::run(generate(count, below(1000)));
                }
                if (move < 5 && below(8) == 0) {
                    count = 0;
                    engine::run(list->CleanupAsync());
                }
                // The index goes from 0 to count, so it may be one past the last cell, and 0 in an
                // empty list.
                list->JumpTo(below(count + 1), JumpToMethod(below(2)), below(2), engine::Easing::Linear, 0.05f);
                if (below(2)) step();
            }
            // Cells take three frames at most and jumps 0.05 seconds, so all is settled before the
            // comparison.
            run(0.3f);
            EXPECT_EQ(shown().empty(), count == 0);
        }
        finish(list->CleanupAsync());
        run(0.3f);
        for (const auto& cell : allCells()) {
            EXPECT_EQ(cell->shown, -1);
            EXPECT_EQ(cell->object().findAbove<BaseUnlimitedScroller>(), nullptr) << "not back in the pool";
        }
        // The next widget uses the same template name, so this list must go before another is
        // made.
        engine::scene().destroy(*find("test-list"));
        step();
    }
}

TEST_F(ListsTest, RequestsThatWaitEndWithTheWindow) {
    make(R"(<list width="100" height="250" gap="10"/>)");
    const Task<> abandoned = generate(30);  // the cell's template isn't read yet
    ASSERT_FALSE(abandoned.isDone());
    const Task<> waiting = generate(30);
    finish(list->CleanupAsync());
    // A request overtaken by the clean-up must still end, or whoever awaits it would hang; it just
    // leaves nothing generated.
    finish(waiting);
    EXPECT_FALSE(list->Generated());
    EXPECT_EQ(shown(), Numbers{});
}

TEST_F(ListsTest, OfTwoRequestsTheLaterOneIsShown) {
    make(R"(<list width="100" height="250" gap="10"/>)");
    const Task<> first = generate(30);
    finish(generate(2, 100));
    // The overtaken request is over by the time the later one is, and its 30 cells never replace
    // the two.
    EXPECT_TRUE(first.isDone());
    EXPECT_EQ(shown(), (Numbers{0, 1}));
}

TEST_F(ListsTest, JumpsTellTheirEndOnce) {
    make(R"(<list width="100" height="300" gap="10"/>)");
    finish(generate(10));
    // Ten rows of 100 and nine gaps of 10.
    EXPECT_EQ(list->ContentHeight(), 1090);
    Numbers ended;
    const auto glide = [&](int index, JumpToMethod method) {
        list->JumpTo(index, method, false, engine::Easing::InOutSine, 0.5f, [&, index] { ended.push_back(index); });
    };
    // Index 10 is one past the last row. This glide and the next two are each replaced before they
    // arrive, so they must not report an end.
    glide(10, JumpToMethod::Center);
    glide(1, JumpToMethod::OnScreen);
    glide(9, JumpToMethod::Center);
    run(0.2f);
    glide(5, JumpToMethod::Center);
    run(1);
    EXPECT_EQ(ended, Numbers{5});
    // The middle of row 5 is at 600, so the view of 300 begins at 450. Of the 1090 - 300 = 790
    // that can be scrolled, 340 are left, and the position counts from the bottom.
    EXPECT_NEAR(list->get<engine::ScrollView>()->verticalPosition(), 340.f / 790, 1e-4);
    finish(generate(2));
    glide(1, JumpToMethod::Center);
    // Two rows take 210 of the 300, so the end is told within the call, without a frame passing.
    EXPECT_EQ(ended, (Numbers{5, 1})) << "nothing to scroll";
}

TEST_F(ListsTest, ARowOpensAtItsRightEnd) {
    make(R"(<list-across width="250" height="100" gap="10"/>)");
    finish(generate(20));
    // The content is 20 * 110 - 10 = 2190 wide, so its last 250 begin at 1940, and cell 17 still
    // reaches to 1970.
    EXPECT_EQ(shown(), (Numbers{17, 18, 19}));
    jump(4, JumpToMethod::OnScreen);
    // Coming from the right, the least scrolling puts cell 4 at the left edge. The view is then
    // 440 to 690, and cell 6 begins at 660.
    EXPECT_EQ(shown().back(), 6);
}

TEST_F(ListsTest, ARowIsWholeThoughItsWindowIsStillLaidOut) {
    make(R"(<row width="250" height="100" expandHeight="true">
        <list-across gap="10"><LayoutElement flexibleWidth="1"/></list-across></row>)");
    finish(generate(20));
    EXPECT_EQ(shown(), (Numbers{17, 18, 19}));
    EXPECT_EQ(list->ContentHeight(), 100);
}

TEST_F(ListsTest, AGridTakesTheColumnsThatFitAndStandsInTheMiddle) {
    make(R"(<list-grid width="480" height="150" cellSize="100 100" gap="10 10"/>)");
    finish(generate(6));
    // Four columns take 4 * 100 + 3 * 10 = 430 of the 480, and a fifth would need 540. Half of the
    // remaining 50 is the offset of 25 checked below.
    EXPECT_EQ(list->CellPerRow(), 4);
    EXPECT_EQ(shown(), (Numbers{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(list->get<engine::ScrollView>()->content->anchoredPos.x, 25);
}

TEST_F(ListsTest, AWideGridGlidesBothWaysAtOnce) {
    make(R"(<list-grid width="150" height="150" cellSize="100 100" gap="10 10" horizontal="true"
                       matchContentWidth="false" cellPerRow="10"/>)");
    finish(generate(100));
    bool arrived = false;
    list->JumpTo(55, JumpToMethod::Center, false, engine::Easing::Linear, 0.5f, [&] { arrived = true; });
    // shown() is part of the condition, so the cells' data and places are checked all along the
    // glide and not only at its end.
    runUntil([&] { return !shown().empty() && arrived; }, 2);
    // Cell 55 is in row 5 and column 5 of ten, and the view reaches one row and one column to each
    // side of it.
    EXPECT_EQ(shown(), (Numbers{44, 45, 46, 54, 55, 56, 64, 65, 66}));
}

TEST(LRUCache, DropsWhatWasUsedLeastRecently) {
    Numbers dropped;
    LRUCache<int, int> cache([&](int, int value) { dropped.push_back(value); }, 2);
    cache.Add(1, 10);
    cache.Add(2, 20);
    EXPECT_EQ(cache.Get(1), 10);
    int value = 0;
    // Unlike Get, TryGet doesn't count as a use: 2 remains the oldest, and adding 3 drops its
    // value 20.
    EXPECT_TRUE(cache.TryGet(2, value));
    cache.Add(3, 30);
    // The key is still there, so this only makes it recent and keeps the value 10. Adding 4
    // therefore drops 30, and 11 never appears.
    cache.Add(1, 11);
    cache.Add(4, 40);
    // A removed value goes to the caller and not to the drop callback, so 40 is missing from the
    // list below.
    EXPECT_EQ(cache.Remove(4), 40);
    // Shrinking drops the remaining 10 at once, and with no room left 50 is dropped as soon as it
    // is added.
    cache.SetCapacity(0);
    cache.Add(5, 50);
    EXPECT_EQ(dropped, (Numbers{20, 30, 10, 50}));
}

}  // namespace
