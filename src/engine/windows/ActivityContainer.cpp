/*
 * Keeps one shown view per path and runs the requests for a path strictly in the order they came,
 * while different paths don't wait for each other. Both public calls wrap their work and hand it
 * to a queue made of turns; the wrapped part then rents, initialises and enters the view, or takes
 * it out, cleans it up and releases it.
 */
#include "engine/windows/ActivityContainer.h"

namespace engine {
namespace {

const ViewSettings& activityKind() { return the<Windows>().settings().activity; }

}  // namespace

COMPONENT(ActivityContainer);

Task<> ActivityContainer::show(ViewOptions options, Args args) {
    return afterTheLast(options.path, [this, options, args] { return showNow(options, args); });
}

Task<> ActivityContainer::hide(std::string path, bool playAnimation) {
    return afterTheLast(path, [this, path, playAnimation] { return hideNow(path, playAnimation); });
}

Task<> ActivityContainer::afterTheLast(std::string path, Work work) {
    const Ref<Turn> mine = make<Turn>();
    // The own turn is stored before any waiting, so a third request waits for the second and not
    // for the first as well.
    const Ref<Turn> before = std::exchange(turns_[path], mine);
    if (before) co_await before->over.task();
    FirstFailure failure;
    try {
        co_await work();
    } catch (...) {
        failure.note();
    }
    // Finished even after a failure, or the next request for this path would wait forever. The
    // error goes only to whoever made this request.
    mine->over.finish();
    failure.rethrow();
}

Task<> ActivityContainer::showNow(ViewOptions options, Args args) {
    Windows& windows = the<Windows>();
    Ref<ActivityView> view;
    const auto found = shown_.find(options.path);
    const bool again = found != shown_.end();
    if (again) {
        view = found->second;
        // Taken out while it is set up anew: if that fails, the released view must not still count
        // as shown.
        shown_.erase(found);
    } else {
        view = co_await windows.rent<ActivityView>(options, &object());
    }
    try {
        if (again) co_await view->Cleanup();
        view->object().moveToLast();
        co_await view->Initialize(args);
        if (!view) throw Cancelled();
    } catch (...) {
        windows.release(*view, activityKind());
        throw;
    }
    // Entered before the transition, so it counts as shown while it is still coming in.
    shown_[options.path] = view;
    co_await windows.enter(view, options.playAnimation, activityKind());
    view->DidEnter(args);
}

Task<> ActivityContainer::hideNow(std::string path, bool playAnimation) {
    const auto found = shown_.find(path);
    if (found == shown_.end()) co_return;
    // A reference of its own, since the map's is dropped before the clean-up.
    const Ref<ActivityView> view = found->second;
    FirstFailure failure;
    co_await the<Windows>().exit(view, playAnimation, activityKind());
    shown_.erase(path);
    try {
        if (view) co_await view->Cleanup();
    } catch (...) {
        // A failed clean-up must not keep the view from being released; the error is passed on
        // afterwards.
        failure.note();
    }
    the<Windows>().release(*view, activityKind());
    failure.rethrow();
}

}  // namespace engine
