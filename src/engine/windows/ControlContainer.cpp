/*
 * Runs many controls side by side, each with an entry that lives from the request until the
 * control is removed. An entry's flags settle who may do what after a wait: leaving tells the show
 * routine to give up or skip its last step, and initialized decides which routine releases the
 * view.
 */
#include "engine/windows/ControlContainer.h"

namespace engine {
namespace {

const ViewSettings& controlKind() { return the<Windows>().settings().control; }

}  // namespace

COMPONENT(ControlContainer);

Task<int> ControlContainer::show(ViewOptions options, Args args) {
    const Ref<Entry> entry = make<Entry>();
    entry->id = the<Windows>().newId();
    // Listed before the load, so that a clean-up can reach controls which are still on their way.
    controls_.push_back(entry);
    try {
        entry->view = co_await the<Windows>().rent<ControlView>(options, &object());
        if (entry->leaving) throw Cancelled();
        // Set before Initialize, which can already read its id.
        entry->view->instanceId_ = entry->id;
        co_await entry->view->Initialize(args);
        // A clean-up may have run during the wait. It left the release to the handler below,
        // because initialized is still false.
        if (entry->leaving || !entry->view) throw Cancelled();
    } catch (...) {
        std::erase(controls_, entry);
        if (entry->view) the<Windows>().release(*entry->view, controlKind());
        throw;
    }
    entry->initialized = true;
    entry->view->WillEnter(args);
    co_await the<Windows>().enter(entry->view, options.playAnimation, controlKind());
    // Hidden during its entrance, it gets no DidEnter, but the caller still receives the id.
    if (!entry->leaving) entry->view->DidEnter(args);
    co_return entry->id;
}

Task<> ControlContainer::hide(int id, bool playAnimation) {
    const Ref<Entry> entry = find(id);
    if (!entry || entry->leaving) co_return;
    // Set before the first wait, so a second hide for the same id returns at once.
    entry->leaving = true;
    if (entry->initialized && entry->view) {
        entry->view->WillExit({});
        co_await the<Windows>().exit(entry->view, playAnimation, controlKind());
        if (!find(id)) co_return;  // a clean-up came first
        if (entry->view) entry->view->DidExit({});
    }
    co_await finish(entry, {});
}

Task<> ControlContainer::cleanup(Args args) {
    FirstFailure failure;
    // Goes through a copy, because finish erases from the list and new controls may join during
    // the waits; those are left alone.
    for (const Ref<Entry>& entry : std::vector(controls_)) {
        entry->leaving = true;
        try {
            co_await finish(entry, args);
        } catch (...) {
            failure.note();
        }
    }
    failure.rethrow();
}

/// One that is still being initialised is released by its own routine, once that has ended.
Task<> ControlContainer::finish(Ref<Entry> entry, Args args) {
    // Whoever erases the entry does the clean-up, so it can't run twice when hide and cleanup
    // overlap.
    if (std::erase(controls_, entry) == 0 || !entry->view) co_return;
    FirstFailure failure;
    try {
        co_await entry->view->Cleanup(args);
    } catch (...) {
        failure.note();
    }
    if (entry->initialized) the<Windows>().release(*entry->view, controlKind());
    failure.rethrow();
}

Ref<ControlContainer::Entry> ControlContainer::find(int id) const {
    for (const Ref<Entry>& entry : controls_)
        if (entry->id == id) return entry;
    return nullptr;
}

Ref<ControlView> ControlContainer::control(int id) const {
    const Ref<Entry> entry = find(id);
    return entry ? entry->view : nullptr;
}

}  // namespace engine
