#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Words.h"
#include "ui/lists/Cell.h"
#include "ui/lists/LRUCache.h"

namespace engine {
class Column;
class Grid;
class LayoutGroup;
class Row;
}  // namespace engine

namespace Runtime {

ENUM(JumpToMethod, int32_t, OnScreen = 0, Center = 1)  ///< just far enough to be seen, or to the middle
ENUM(Alignment, int32_t, Left = 0, Center = 1, Right = 2)

/// A list of any length on a scroll view: only the cells that are seen exist. The content's layout group arranges
/// them, and its padding stands in for all others. Use the widgets `list`, `list-grid` and `list-across`.
///
///     co_await _scroller->Generate(ControlIds::UPGRADE_ITEM, cells);   // again whenever the data changes
///     _scroller->JumpTo(7);
///
/// It is cleaned up with its window.
class BaseUnlimitedScroller : public engine::Component, public IClosesWithWindow {
public:
    struct Cell {
        int number;  ///< its place in the data
        engine::Ref<engine::Object> go;
    };

    /// Ends when the cells in view are there. A new list begins at its top and at its right end; data shown again
    /// keeps the place where the player has scrolled to. A second call waits for the first.
    engine::Task<> Generate(std::string templateName, std::vector<engine::Ref<CellData>> cellsData);
    /// `onComplete` runs once it is there, also when the whole list fits; not for an index that it lacks, nor when
    /// `OnScreen` finds the cell in view. In a grid `isVertical` names the axis whose arrival counts.
    void JumpTo(int index, JumpToMethod method = JumpToMethod::Center, bool isImmediate = true,
                engine::Easing easeType = engine::Easing::InOutSine, float duration = 0.5f,
                std::function<void()> onComplete = {}, bool isVertical = true);
    void SetCacheSize(int newSize);
    void ClearCache() { _cachedCells.Clear(); }
    void Clear();                   ///< drops every cell; the next list begins anew
    engine::Task<> CleanupAsync();  ///< the same, and waits until the cells have cleaned up
    engine::Task<> CloseWithWindow() override { return CleanupAsync(); }

    const std::vector<Cell>& CurrentCells() const { return _currentCells; }  ///< the live ones, in order
    bool Initialized() const { return bool(contentTrans); }
    bool Generated() const { return _generated; }

    virtual int CellPerRow() const = 0;
    int RowCount() const { return (totalCount + CellPerRow() - 1) / CellPerRow(); }
    // What the viewport touches.
    int FirstRow() const { return Visible().first.y; }
    int LastRow() const { return Visible().last.y; }
    int FirstCol() const { return Visible().first.x; }
    int LastCol() const { return Visible().last.x; }
    float ContentWidth() const { return scrollRect->content->width(); }
    float ContentHeight() const { return scrollRect->content->height(); }
    float ViewportWidth() const { return scrollRect->viewport->width(); }
    float ViewportHeight() const { return scrollRect->viewport->height(); }

    FIELDS(BaseUnlimitedScroller, numberOfObjectAlreadyInsideContent, cacheSize, scrollRect)

protected:
    virtual engine::LayoutGroup& LayoutGroup() const = 0;
    virtual bool Extends(engine::Axis axis) const = 0;  ///< whether cells follow each other that way
    /// Sets the size and spacing of cells, given the size of their template, and lays the content out for all of them.
    virtual engine::Task<> InitParams(engine::vec2 instanceSize) = 0;
    void InitLine(engine::vec2 instanceSize, engine::Axis along, float gap);
    engine::vec2 SizeOfAllCells() const;

    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Rect> contentTrans;
    engine::vec2 _cellSize{0}, _spacing{0};
    engine::Edges _offsetPadding;  ///< as the template has it
    int totalCount = 0;

private:
    /// Columns (x) and rows (y), both ends included.
    struct Range {
        engine::ivec2 first{0}, last{-1};
        bool Has(engine::ivec2 place, int axis) const {
            return place[axis] >= first[axis] && place[axis] <= last[axis];
        }
        ScrollerPanelSide SideOf(engine::ivec2 place) const;  ///< NoSide inside
    };

    void Initialize();
    engine::Task<> GenerateNow(std::string name, std::vector<engine::Ref<CellData>> data);
    Range Visible() const;
    engine::ivec2 Lines() const { return {CellPerRow(), RowCount()}; }
    engine::ivec2 PlaceOf(int index) const { return {index % CellPerRow(), index / CellPerRow()}; }
    void OnScroll();
    void GenerateMissingCells(bool hasScrolled);
    void GenerateCell(int index, ScrollerPanelSide side);
    engine::Ref<engine::Object> TakeInstance(int index);
    CellFiller& FillerOf(const engine::Ref<engine::Object>& instance);
    void DestroyCell(const Cell& cell, ScrollerPanelSide side);
    void DestroyAllCells();
    void Cache(const Cell& cell);
    engine::Task<> DestroyCellCompleteAsync(engine::Ref<engine::Object> instance);
    float JumpTarget(int axis, engine::ivec2 place, JumpToMethod method) const;
    void StopJump();

    int numberOfObjectAlreadyInsideContent = 0;  ///< children that stay in front of the cells
    int cacheSize = -1;                          ///< how many cells out of view keep what they show; -1: all

    std::string templateName;
    std::vector<engine::Ref<CellData>> cellsData;
    std::vector<Cell> _currentCells;
    Range _currentRange;
    std::deque<Cell> _reuseImmediatelyCells;       // of the data before, still under the content
    engine::Ref<engine::Object> pendingDestroyGo;  // holds the cached cells
    LRUCache<int, engine::Ref<engine::Object>> _cachedCells{
        [this](int, const engine::Ref<engine::Object>& cell) { run(DestroyCellCompleteAsync(cell)); }, -1};
    std::unordered_map<const engine::Object*, engine::Ref<CellFiller>> _fillers;
    int _requests = 0, _served = 0;  // calls of Generate take their turns
    int _clears = 0;                 // a Generate that waits meanwhile gives up
    engine::Tween jumpTween[2];
    bool _generated = false;
};

/// Base of the three layouts. Whoever holds a list as one of them gets jumps that glide unless told otherwise.
class ScrollerLayout : public BaseUnlimitedScroller {
public:
    void JumpTo(int index, JumpToMethod method = JumpToMethod::Center, bool isImmediate = false,
                engine::Easing easeType = engine::Easing::InOutSine, float duration = 0.5f,
                std::function<void()> onComplete = {}, bool isVertical = true) {
        BaseUnlimitedScroller::JumpTo(index, method, isImmediate, easeType, duration, std::move(onComplete),
                                      isVertical);
    }
};

/// One column of cells as high as their template.
class VerticalUnlimitedScroller : public ScrollerLayout {
public:
    int CellPerRow() const override { return 1; }
    static void describe(engine::Fields<VerticalUnlimitedScroller>& f);

private:
    engine::LayoutGroup& LayoutGroup() const override;
    bool Extends(engine::Axis axis) const override { return axis == engine::Axis::Vertical; }
    engine::Task<> InitParams(engine::vec2 instanceSize) override;

    engine::Ref<engine::Column> verticalLayoutGroup;
};

/// One row of cells as wide as their template.
class HorizontalUnlimitedScroller : public ScrollerLayout {
public:
    int CellPerRow() const override { return std::max(totalCount, 1); }
    static void describe(engine::Fields<HorizontalUnlimitedScroller>& f);

private:
    engine::LayoutGroup& LayoutGroup() const override;
    bool Extends(engine::Axis axis) const override { return axis == engine::Axis::Horizontal; }
    engine::Task<> InitParams(engine::vec2 instanceSize) override;

    engine::Ref<engine::Row> horizontalLayoutGroup;
};

/// Rows of cells as large as the grid says. Scrolls both ways where the rows are wider than the view.
class GridUnlimitedScroller : public ScrollerLayout {
public:
    int CellPerRow() const override { return std::max(cellPerRow, 1); }
    static void describe(engine::Fields<GridUnlimitedScroller>& f);

private:
    engine::LayoutGroup& LayoutGroup() const override;
    bool Extends(engine::Axis) const override { return true; }
    engine::Task<> InitParams(engine::vec2 instanceSize) override;

    engine::Ref<engine::Grid> gridLayoutGroup;
    bool matchContentWidth = false;  ///< as many cells in a row as come nearest to the content's width
    int cellPerRow = 1;
    Alignment horizontalAlignment = Alignment::Left;
};

}  // namespace Runtime
