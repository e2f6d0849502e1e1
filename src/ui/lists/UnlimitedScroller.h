#pragma once
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Words.h"

namespace Runtime {

ENUM(ScrollerPanelSide, int32_t, NoSide = 0, Top = 1, Bottom = 2, Left = 3, Right = 4)
ENUM(JumpToMethod, int32_t, OnScreen = 0, Center = 1)  ///< just far enough to be seen, or to the middle
ENUM(Alignment, int32_t, Left = 0, Center = 1, Right = 2)

/// What one line of a list shows. Derive the data of your cells from it.
struct CellData : engine::Shared {
    explicit CellData(int index) : Index(index) {}
    int Index;
    bool ShouldGenerate = false;  ///< its cell isn't filled yet
};

/// The component on a cell's template. Cells are used again for other data.
class ICell {
public:
    using SceneInterface = void;
    virtual ~ICell() = default;

    /// The cell is seen when it has ended.
    virtual engine::Task<> GenerateAsync(engine::Ref<CellData> data) = 0;
    virtual engine::Task<> CleanupAsync() = 0;  ///< before it is filled anew, and at the end
    virtual void OnBecomeVisible(ScrollerPanelSide) {}
    virtual void OnBecomeInvisible(ScrollerPanelSide) {}
};

/// A list of any length on a scroll view: only the cells that are seen exist. Use the widgets `list`, `list-grid` and
/// `list-across`.
///
///     co_await _scroller->Generate(ControlIds::UPGRADE_ITEM, cells);   // again whenever the data changes
///     _scroller->JumpTo(7);
///     co_await _scroller->CleanupAsync();                              // in the window's clean-up
class BaseUnlimitedScroller : public engine::Component {
public:
    struct Cell {
        int number;  ///< its place in the data
        engine::Ref<engine::Object> go;
    };

    /// Ends when the list is laid out. Data shown again keeps the place where the player has scrolled to.
    engine::Task<> Generate(std::string templateName, std::vector<engine::Ref<CellData>> cellsData);
    /// `onComplete` runs once it is there, also when there was nothing to scroll.
    void JumpTo(int index, JumpToMethod method = JumpToMethod::Center, bool isImmediate = false,
                engine::Easing easeType = engine::Easing::InOutSine, float duration = 0.5f,
                std::function<void()> onComplete = {});
    engine::Task<> CleanupAsync();

    const std::vector<Cell>& CurrentCells() const { return _currentCells; }  ///< the live ones, in order
    bool Generated() const { return _generated; }

    void onCreate() override;
    static void describe(engine::Fields<BaseUnlimitedScroller>& f);

protected:
    /// Sets the size of cells and how many stand in a row; `cell` is one of them.
    virtual void InitParams(const engine::Rect& cell) = 0;
    engine::vec2 Room() const;  ///< of the view, less the edges

    engine::vec2 spacing{20};
    engine::Edges padding;
    engine::vec2 _cellSize{0};
    int _cellPerRow = 1;
    int _totalCount = 0;

private:
    struct Range {
        int first = 0, last = -1;
        bool has(int value) const { return value >= first && value <= last; }
    };
    int RowCount() const { return (_totalCount + _cellPerRow - 1) / _cellPerRow; }
    Range Visible(engine::Axis axis) const;
    engine::vec2 Place(int index) const;
    void Refresh(ScrollerPanelSide side);
    void Show(int index, ScrollerPanelSide side);
    engine::Ref<engine::Object> TakeCell(int index);
    static engine::Task<> Fill(engine::Ref<engine::Object> cell, engine::Ref<CellData> data);

    engine::Ref<engine::ScrollView> _scrollRect;
    std::string _templateName;
    std::vector<engine::Ref<CellData>> _cellsData;
    std::vector<Cell> _currentCells;
    std::vector<Cell> _idleCells;  ///< the oldest first; still filled with what they showed
    engine::Tween _jumpTween;
    engine::vec2 _seenFrom{0};
    bool _generated = false;
};

/// One column. Cells are as high as their template and as wide as the list.
class VerticalUnlimitedScroller : public BaseUnlimitedScroller {
public:
    FIELDS_AND_BASE(VerticalUnlimitedScroller, BaseUnlimitedScroller)

private:
    void InitParams(const engine::Rect& cell) override;
};

/// One row. Cells are as wide as their template and as high as the list.
class HorizontalUnlimitedScroller : public BaseUnlimitedScroller {
public:
    FIELDS_AND_BASE(HorizontalUnlimitedScroller, BaseUnlimitedScroller)

private:
    void InitParams(const engine::Rect& cell) override;
};

/// Rows of cells as large as their template, as many in a row as fit.
class GridUnlimitedScroller : public BaseUnlimitedScroller {
public:
    FIELDS_AND_BASE(GridUnlimitedScroller, BaseUnlimitedScroller, cellPerRow)

private:
    void InitParams(const engine::Rect& cell) override;
    int cellPerRow = 0;  ///< 0: as many as fit
};

}  // namespace Runtime
