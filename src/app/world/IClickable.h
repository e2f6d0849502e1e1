#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

/// Something in the world, or a panel of the interface, that takes taps: derive a component from it. What was tapped
/// last stays clicked until the player taps something else, scrolls or opens a window.
class IClickable {
public:
    using SceneInterface = void;
    virtual ~IClickable() = default;

    /// A tap that came through a part of the interface misses it.
    virtual bool IgnoreWhenClickThroughUI() const = 0;
    /// Its parent takes the tap in its place; it is an IClickableHasParent then.
    virtual bool ShouldGetParent() const = 0;
    /// It takes taps also where the closed panel of another thing hangs over it.
    virtual bool IsBeforeClosedPanels() const { return false; }
    virtual void Click() = 0;
    /// `forceClick`: not because the player tapped elsewhere, but because a drag began or a window opened.
    virtual void UnClick(bool forceClick) = 0;
};

class IClickableHasParent : public IClickable {
public:
    virtual engine::Ref<IClickable> Parent() const = 0;
};

}  // namespace Runtime
