#pragma once
#include "engine/windows/Windows.h"

namespace engine {

/// A stack of windows: each one that is pushed covers those below, which stay active and drawn.
class StackContainer : public Component {
public:
    struct Entry {
        Ref<StackedView> view;
        std::string path;
        Ref<ModalBackdrop> backdrop;
    };

    /// Loads the window, runs its steps and its transition. Takes a frame at least, so that whoever asks for a second
    /// window in the same frame can see that one is on its way. If its initialisation fails, nothing is pushed.
    /// A window takes no taps while it comes or goes.
    Task<> push(ViewOptions options, Args args);
    /// Closes the top window. Takes no frame of its own: without an animation, and with steps that don't wait, all is
    /// over when the call returns.
    Task<> pop(bool playAnimation, Args args = {}) { return close(top(), playAnimation, std::move(args)); }
    /// The same for a window that others may cover.
    Task<> close(Ref<StackedView> view, bool playAnimation, Args args = {});

    const std::vector<Entry>& entries() const { return entries_; }  ///< the lowest first
    size_t count() const { return entries_.size(); }
    Ref<StackedView> top() const { return entries_.empty() ? nullptr : entries_.back().view; }

    FIELDS(StackContainer)

private:
    virtual const ViewSettings& kind() const = 0;
    virtual Task<Ref<StackedView>> rent(ViewOptions options) = 0;
    virtual Task<Ref<ModalBackdrop>> rentBackdrop(Ref<StackedView> view, bool loadAsync);
    void forget(const Ref<StackedView>& view);
    void release(const Entry& entry);

    std::vector<Entry> entries_;
};

class ModalContainer : public StackContainer {
public:
    FIELDS(ModalContainer)

private:
    const ViewSettings& kind() const override;
    Task<Ref<StackedView>> rent(ViewOptions options) override;
    Task<Ref<ModalBackdrop>> rentBackdrop(Ref<StackedView> view, bool loadAsync) override;
};

class ScreenContainer : public StackContainer {
public:
    FIELDS(ScreenContainer)

private:
    const ViewSettings& kind() const override;
    Task<Ref<StackedView>> rent(ViewOptions options) override;
};

}  // namespace engine
