/*
 * Holds registered sheets by id and makes one active at a time by switching the others off,
 * without releasing them. A sheet gets its id only after its load and initialisation succeeded. A
 * counter of clean-ups lets a registration that was waiting notice that the container was emptied
 * meanwhile.
 */
#include "engine/windows/SheetContainer.h"

namespace engine {
namespace {

const ViewSettings& sheetKind() { return the<Windows>().settings().sheet; }

}  // namespace

COMPONENT(SheetContainer);

Task<int> SheetContainer::registerSheet(ViewOptions options, Args args) {
    Windows& windows = the<Windows>();
    const int cleanups = cleanups_;
    const Ref<SheetView> view = co_await windows.rent<SheetView>(options, &object());
    try {
        // Had the counter been 0 at the start and a clean-up made it 1, the sheet is released
        // without Cleanup, as Initialize hasn't run.
        if (cleanups != cleanups_) throw Cancelled();  // its window has closed during the load
        co_await view->Initialize(args);
        if (!view) throw Cancelled();
    } catch (...) {
        windows.release(*view, sheetKind());
        throw;
    }
    // Here Initialize has run, so Cleanup has to come before the release.
    if (cleanups != cleanups_) {
        co_await view->Cleanup({});
        windows.release(*view, sheetKind());
        throw Cancelled();
    }
    const int id = windows.newId();
    sheets_[id] = view;
    co_return id;
}

Ref<SheetView> SheetContainer::sheet(int id) const {
    const auto found = sheets_.find(id);
    return found == sheets_.end() ? nullptr : found->second;
}

Task<> SheetContainer::show(int id, bool playAnimation, Args args) {
    const Ref<SheetView> view = sheet(id);
    if (!view) throw std::out_of_range("no sheet has the id " + std::to_string(id));
    // Changes before the transition, so activeId already names the new sheet while it comes in.
    activeId_ = id;
    // Loops over a copy, so that code run by the switching may change the sheets.
    for (const auto& [other, sheet] : std::map(sheets_))
        if (other != id && sheet) sheet->object().setActive(false);
    view->object().setActive(true);
    co_await the<Windows>().enter(view, playAnimation, sheetKind());
    view->DidEnter(args);
}

Task<> SheetContainer::cleanup(Args args) {
    ++cleanups_;
    activeId_.reset();
    FirstFailure failure;
    // The map is emptied before the first wait: sheets registered from then on go into the fresh
    // map and aren't ended here.
    for (const auto& [id, view] : std::exchange(sheets_, {})) {
        if (!view) continue;
        try {
            co_await view->Cleanup(args);
        } catch (...) {
            // One failing sheet doesn't stop the others from being cleaned up and released.
            failure.note();
        }
        the<Windows>().release(*view, sheetKind());
    }
    failure.rethrow();
}

}  // namespace engine
