#pragma once
#include <functional>
#include <vector>

#include "core/messages/WindowMessages.h"

namespace Runtime {

/// Why the home screen looks for popups.
struct PopupOccasion {
    enum Kind {
        Progress,     ///< the player bought something
        Arrival,      ///< a stage has started
        Return,       ///< back from another app
        TutorialEnd,  ///< brings none of its own
    };
    Kind kind = Progress;
    int stallId = 0, stallLevel = 0;  ///< the stall that was raised, if one was
};

struct ArrivalPopup : ShowModalMessage {
    std::function<bool()> IsStillDue;  ///< an offer may be bought or over before its turn comes
};

struct ArrivalPopups {
    /// The windows that are due, in their order. On the way it starts the offers whose time has come and grants the
    /// reward for signing in.
    static std::vector<ArrivalPopup> Gather(const PopupOccasion& occasion);
    static bool HasOfflineEarnings();
    static void CountVisit();  ///< for analytics, after some minutes away
};

}  // namespace Runtime
