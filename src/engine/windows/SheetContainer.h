#pragma once
#include <optional>

#include "engine/windows/Windows.h"

namespace engine {

/// Shows one of several pages. Each registration gives a page of its own, even from the same template; it keeps its
/// state while another one is shown.
class SheetContainer : public Component {
public:
    /// Loads and initialises a sheet and answers its id, 0 or more.
    Task<int> registerSheet(ViewOptions options, Args args);
    /// Hides the sheet shown before and shows this one.
    Task<> show(int id, bool playAnimation, Args args = {});
    std::optional<int> activeId() const { return activeId_; }
    Ref<SheetView> sheet(int id) const;  ///< none when no such sheet is registered
    /// Ends and releases every sheet; the container may be used again at once.
    Task<> cleanup(Args args = {});

    FIELDS(SheetContainer)

private:
    std::map<int, Ref<SheetView>> sheets_;
    std::optional<int> activeId_;
    int cleanups_ = 0;
};

}  // namespace engine
