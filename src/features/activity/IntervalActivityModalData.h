#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// For the activity event's window, its explanation and its sale.
struct IntervalActivityModalData : IModalData {
    explicit IntervalActivityModalData(bool isTycoon) : isTycoon(isTycoon) {}
    bool isTycoon;  ///< the main game's event, not the event world's
};

}  // namespace Runtime
