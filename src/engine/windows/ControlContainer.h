#pragma once
#include "engine/windows/Windows.h"

namespace engine {

/// Shows many small views from the pool: list cells, toasts, flying icons.
class ControlContainer : public Component {
public:
    /// Answers the control's id once it has entered. It becomes the last child. Several may be on their way at once.
    Task<int> show(ViewOptions options, Args args);
    /// Nothing happens for an unknown id or one that is already leaving.
    Task<> hide(int id, bool playAnimation);
    /// Ends, without animation, every control that is shown or on its way now. Those still on their way end as
    /// cancelled for whoever asked for them.
    Task<> cleanup(Args args = {});

    Ref<ControlView> control(int id) const;  ///< none when it isn't shown
    size_t count() const { return controls_.size(); }

    FIELDS(ControlContainer)

private:
    struct Entry : Shared {
        int id = 0;
        Ref<ControlView> view;
        bool initialized = false;
        bool leaving = false;
    };
    Task<> initialize(Ref<Entry> entry, Args args);
    Task<> finish(Ref<Entry> entry, Args args);
    Ref<Entry> find(int id) const;

    std::vector<Ref<Entry>> controls_;  // in the order in which they were asked for
};

}  // namespace engine
