#pragma once
#include "app/ui/WindowLife.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

ENUM(ScrollerPanelSide, int32_t, NoSide = 0, Top = 1, Bottom = 2, Left = 3, Right = 4)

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

    /// The cell is seen when it has ended. It must end by itself: the next clean-up waits for it.
    virtual engine::Task<> GenerateAsync(engine::Ref<CellData> data) = 0;
    virtual engine::Task<> CleanupAsync() = 0;  ///< before it is filled anew, and at the end
    virtual void OnBecomeVisible(ScrollerPanelSide) {}
    virtual void OnBecomeInvisible(ScrollerPanelSide) {}
};

/// Base of a cell that shows a T. Each filling has a life of its own.
template <class T>
class BaseCell : public BaseWidget, public ICell {
public:
    engine::Task<> GenerateAsync(engine::Ref<CellData> data) final {
        BeginLife();
        return AsFilling(Fill(data.as<T>()));
    }
    engine::Task<> CleanupAsync() final { return EndLife(); }

protected:
    virtual engine::Task<> Fill(engine::Ref<T> data) = 0;  ///< the cell is seen when it has ended
};

/// Fills and cleans one cell for its list, one step after the other: a slow step that ended after a newer one would
/// leave an old or a blank row. What is out of date before its turn comes is skipped.
class CellFiller : public engine::Shared {
public:
    explicit CellFiller(engine::Ref<engine::Object> instance) : _instance(std::move(instance)) {}

    const engine::Ref<CellData>& Data() const { return _data; }  ///< what it shows or is about to
    /// None empties it. Ends when the cell has caught up; its failures go to the log.
    engine::Task<> Show(engine::Ref<CellData> data);

private:
    engine::Task<> CatchUp();
    engine::Task<> Refill();

    engine::Ref<engine::Object> _instance;
    engine::Ref<CellData> _data;
    engine::Task<> _work;
    bool _isStale = false, _isFilled = false;
};

}  // namespace Runtime
