#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// Opens the list of the world's stages, where the player leaves the current one for the next.
class CurrentWorldModalData : public IModalData {
public:
    explicit CurrentWorldModalData(bool lockScroller) : lockScroller(lockScroller) {}
    bool lockScroller;  ///< the list stays where it is: the player is being shown how it works
};

}  // namespace Runtime
