#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "engine/windows/Args.h"
#include "engine/windows/Transition.h"

namespace engine {

/// Base of everything that containers show: modals, screens, activities, sheets and controls.
class View : public Component {
public:
    Ref<Transition> enterTransition;  ///< none: the usual one of its kind
    Ref<Transition> exitTransition;

    const std::string& path() const { return path_; }  ///< the address of its template

    static void describe(Fields<View>& f);

protected:
    /// Its container lets it go: after its clean-up, however that ended, or because it failed to come.
    virtual void onReleased() {}

private:
    friend class Windows;
    std::string path_;
    Ref<Object> idlePlace_;  // where it hangs while nobody shows it
    int transitions_ = 0;    // a new one ends the one before
    float alpha_ = 1;        // as its template says, like the next ones
    vec3 scale_{1};
    quat rotation_ = NoRotation;
    vec3 place_{0};
};

/// A view that lies on a stack: the base of modals and screens. Steps that answer a task are awaited.
class StackedView : public View {
public:
    virtual Task<> Initialize(Args args);
    virtual Task<> WillPushEnter(Args args);
    virtual void DidPushEnter(Args) {}
    virtual Task<> WillPopExit(Args args);
    virtual Task<> Cleanup();
    FIELDS_AND_BASE(StackedView, View)
};

class Modal : public StackedView {
public:
    /// The template of what lies beneath it and takes the touches: empty for the usual one, "none" for nothing.
    std::string backdrop;
    FIELDS_AND_BASE(Modal, StackedView, backdrop)
};

class ScreenView : public StackedView {
public:
    FIELDS_AND_BASE(ScreenView, StackedView)
};

/// Lies beneath a modal. Its template wires a tap to CallClickBackdropEvent.
class ModalBackdrop : public View {
public:
    virtual void CallClickBackdropEvent() {}
    FIELDS_AND_BASE(ModalBackdrop, View)
    CALLS(ModalBackdrop, CallClickBackdropEvent)
};

/// Lies over everything until it is hidden: a loading picture, a change of stage.
class ActivityView : public View {
public:
    virtual Task<> Initialize(Args args);
    virtual void DidEnter(Args) {}
    virtual Task<> Cleanup();
    FIELDS_AND_BASE(ActivityView, View)
};

/// One of several pages in the same place.
class SheetView : public View {
public:
    virtual Task<> Initialize(Args args);  ///< once, when it is registered
    virtual void DidEnter(Args) {}         ///< each time it is shown
    virtual Task<> Cleanup(Args args);
    FIELDS_AND_BASE(SheetView, View)
};

/// A small view of which many come and go. It may also stand in a template without any container; then its owner
/// calls Initialize and Cleanup as often and in whatever order it likes.
class ControlView : public View {
public:
    int instanceId() const { return instanceId_; }  ///< in its container; 0 without one

    virtual Task<> Initialize(Args args);
    virtual void WillEnter(Args) {}
    virtual void DidEnter(Args) {}
    virtual void WillExit(Args) {}
    virtual void DidExit(Args) {}
    virtual Task<> Cleanup(Args args);
    FIELDS_AND_BASE(ControlView, View)

private:
    friend class ControlContainer;
    int instanceId_ = 0;
};

}  // namespace engine
