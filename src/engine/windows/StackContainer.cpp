/*
 * Carries windows onto a stack and off it, with the derived containers choosing the view type, the
 * settings and whether a backdrop lies beneath. A push rents, initialises, lists and enters the
 * window; closing runs the exit steps, unlists it, cleans it up and releases it. Steps may wait
 * and the stack can change meanwhile, so both work on their own copy of the entry and look the
 * window up again by its view.
 */
#include "engine/windows/StackContainer.h"

#include "engine/frame/FrameLoop.h"

namespace engine {
namespace {

void setTakesTaps(const StackContainer::Entry& entry, bool takesTaps) {
    if (entry.view) Windows::setTakesTaps(*entry.view, takesTaps);
    if (entry.backdrop) Windows::setTakesTaps(*entry.backdrop, takesTaps);
}

}  // namespace

COMPONENT(ModalContainer);
COMPONENT(ScreenContainer);

Task<> StackContainer::push(ViewOptions options, Args args) {
    Windows& windows = the<Windows>();
    // Remembered to tell whether loading took a frame; if it didn't, the push waits for one
    // itself.
    const uint64_t frame = frameTime().number;
    Entry entry;
    entry.path = options.path;
    entry.view = co_await rent(options);
    try {
        // Inside the try, so that the window is released when its backdrop fails to load.
        entry.backdrop = co_await rentBackdrop(entry.view, options.loadAsync);
        if (frame == frameTime().number) co_await nextFrame();
        if (!entry.view) throw Cancelled();
        setTakesTaps(entry, false);
        co_await entry.view->Initialize(args);
        if (!entry.view) throw Cancelled();
        // Listed only after Initialize; from here until the entrance ends, a failure has to take
        // it off the stack again.
        entries_.push_back(entry);
        co_await entry.view->WillPushEnter(args);
        // Backdrop first, window second: each becomes the last child in turn, which puts the
        // window directly over its backdrop.
        if (entry.backdrop) entry.backdrop->object().moveToLast();
        if (entry.view) entry.view->object().moveToLast();
        co_await windows.enter(entry.view, options.playAnimation, kind(), entry.backdrop);
    } catch (...) {
        forget(entry.view);
        release(entry);
        throw;
    }
    setTakesTaps(entry, true);
    entry.view->DidPushEnter(args);
}

Task<> StackContainer::close(Ref<StackedView> view, bool playAnimation, Args args) {
    const auto place =
        std::ranges::find_if(entries_, [&](const Entry& entry) { return entry.view.raw() == view.raw(); });
    // Closing a window that isn't listed does nothing, and neither does a pop on an empty stack.
    if (place == entries_.end()) co_return;
    Windows& windows = the<Windows>();
    // A copy, because pushes and closes during the waits can move the elements and make the
    // iterator invalid.
    const Entry entry = *place;
    FirstFailure failure;
    setTakesTaps(entry, false);
    try {
        if (entry.view) co_await entry.view->WillPopExit(args);
    } catch (...) {
        // The window leaves even if this step fails; the error is passed on after the release.
        failure.note();
    }
    co_await windows.exit(entry.view, playAnimation, kind(), entry.backdrop);
    // Until its exit is over the window still counts, and it is gone from the list before Cleanup
    // runs.
    forget(entry.view);
    try {
        if (entry.view) co_await entry.view->Cleanup();
    } catch (...) {
        failure.note();
    }
    release(entry);
    failure.rethrow();
}

void StackContainer::forget(const Ref<StackedView>& view) {
    std::erase_if(entries_, [&](const Entry& entry) { return entry.view.raw() == view.raw(); });
}

void StackContainer::release(const Entry& entry) {
    if (entry.backdrop) the<Windows>().release(*entry.backdrop, kind());
    if (entry.view) the<Windows>().release(*entry.view, kind());
}

// By default there is no backdrop; screens keep it that way.
Task<Ref<ModalBackdrop>> StackContainer::rentBackdrop(Ref<StackedView>, bool) { co_return nullptr; }

const ViewSettings& ModalContainer::kind() const { return the<Windows>().settings().modal; }
const ViewSettings& ScreenContainer::kind() const { return the<Windows>().settings().screen; }

Task<Ref<StackedView>> ModalContainer::rent(ViewOptions options) {
    // Awaited here rather than passed on, since the task of a Modal reference has another type
    // than the one to return.
    co_return co_await the<Windows>().rent<Modal>(options, &object());
}

Task<Ref<StackedView>> ScreenContainer::rent(ViewOptions options) {
    co_return co_await the<Windows>().rent<ScreenView>(options, &object());
}

Task<Ref<ModalBackdrop>> ModalContainer::rentBackdrop(Ref<StackedView> view, bool loadAsync) {
    const std::string& own = view.as<Modal>()->backdrop;
    // The modal's own word wins: "none" gives no backdrop even if the settings name one, and an
    // empty word takes theirs. If both are empty, there is none.
    const std::string path = own.empty() ? the<Windows>().settings().backdrop : own;
    if (path.empty() || path == "none") co_return nullptr;
    co_return co_await the<Windows>().rent<ModalBackdrop>({path, true, loadAsync}, &object());
}

}  // namespace engine
