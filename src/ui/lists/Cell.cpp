/*
 * Keeps the steps of one cell in order. Show records the newest data and marks the cell stale; a
 * single CatchUp loop refills it until nothing newer has come, and calls made meanwhile get the
 * task of that same loop.
 */
#include "ui/lists/Cell.h"

#include "engine/base/Log.h"
#include "engine/ui/Rect.h"

namespace Runtime {

using engine::Task;

Task<> CellFiller::Show(engine::Ref<CellData> data) {
    _data = std::move(data);
    _isStale = true;
    engine::Rect::of(*_instance)->setHidden(true);  // not switched off: the cells behind it would move up meanwhile
    if (_work.isDone()) _work = CatchUp();
    return _work;
}

Task<> CellFiller::CatchUp() {
    // The mark is taken off before the refill, so a Show that comes during it sets it again and
    // brings another round.
    while (_instance && std::exchange(_isStale, false)) {
        try {
            co_await Refill();
        } catch (const std::exception&) {
            engine::log::exception("a cell of a list failed");
        } catch (const engine::Cancelled&) {  // only the cell's own work
        }
    }
}

Task<> CellFiller::Refill() {
    const engine::Ref<ICell> cell = _instance->get<ICell>();
    const auto isWanted = [this] { return _instance && !_isStale; };
    if (std::exchange(_isFilled, false)) co_await cell->CleanupAsync();
    // Asked anew after the clean-up, since newer data may have come while it ran. Without data the
    // cell stays empty.
    if (isWanted() && _data) {
        _isFilled = true;
        co_await cell->GenerateAsync(_data);
    }
    if (isWanted()) engine::Rect::of(*_instance)->setHidden(false);
}

}  // namespace Runtime
