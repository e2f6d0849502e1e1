#include "engine/windows/ActivityContainer.h"

namespace engine {
namespace {

const ViewSettings& kind() { return the<Windows>().settings().activity; }

/// Waits for the end of a task, whatever end it takes; its own caller hears of a failure.
Task<> endOf(Task<> task) {
    try {
        if (task) co_await task;
    } catch (...) {
    }
}

}  // namespace

COMPONENT(ActivityContainer);

Task<> ActivityContainer::show(ViewOptions options, Args args) {
    Task<>& last = lastRequest_[options.path];
    return last = showNow(last, options, std::move(args));
}

Task<> ActivityContainer::hide(std::string path, bool playAnimation) {
    Task<>& last = lastRequest_[path];
    return last = hideNow(last, path, playAnimation);
}

Task<> ActivityContainer::showNow(Task<> before, ViewOptions options, Args args) {
    co_await endOf(before);
    Windows& windows = the<Windows>();
    Ref<ActivityView> view;
    if (const auto found = shown_.find(options.path); found != shown_.end()) {
        view = found->second;
        shown_.erase(found);
        co_await view->Cleanup();
        view->object().moveToLast();
    } else {
        view = co_await windows.rent<ActivityView>(options, &object());
    }
    try {
        co_await view->Initialize(args);
    } catch (...) {
        windows.release(*view, kind());
        throw;
    }
    shown_[options.path] = view;
    co_await windows.enter(view, options.playAnimation, kind());
    view->DidEnter(args);
}

Task<> ActivityContainer::hideNow(Task<> before, std::string path, bool playAnimation) {
    co_await endOf(before);
    const auto found = shown_.find(path);
    if (found == shown_.end()) co_return;
    const Ref<ActivityView> view = found->second;
    FirstFailure failure;
    co_await the<Windows>().exit(view, playAnimation, kind());
    shown_.erase(path);
    try {
        co_await view->Cleanup();
    } catch (...) {
        failure.note();
    }
    the<Windows>().release(*view, kind());
    failure.rethrow();
}

}  // namespace engine
