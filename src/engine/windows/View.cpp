/*
 * Supplies the default steps of the view kinds, which do nothing and end without waiting.
 * Containers can therefore await each step, and a derived view overrides just those it needs.
 */
#include "engine/windows/View.h"

namespace engine {

COMPONENT(ModalBackdrop);

void View::describe(Fields<View>& f) {
    // Both may be left out of a template; an empty reference stands for the usual transition.
    f.optional<&View::enterTransition>("enterTransition");
    f.optional<&View::exitTransition>("exitTransition");
}

Task<> StackedView::Initialize(Args) { co_return; }
Task<> StackedView::WillPushEnter(Args) { co_return; }
Task<> StackedView::WillPopExit(Args) { co_return; }
Task<> StackedView::Cleanup() { co_return; }

Task<> ActivityView::Initialize(Args) { co_return; }
Task<> ActivityView::Cleanup() { co_return; }

Task<> SheetView::Initialize(Args) { co_return; }
Task<> SheetView::Cleanup(Args) { co_return; }

Task<> ControlView::Initialize(Args) { co_return; }
Task<> ControlView::Cleanup(Args) { co_return; }

}  // namespace engine
