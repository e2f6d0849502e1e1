#pragma once
#include <functional>

namespace Runtime {

/// What was paid for and decided, but is granted only when the player has seen it. That happens exactly once.
class PendingPrize {
public:
    void Hold(std::function<void()> grant);  ///< from copies; one that still waits is settled first
    bool IsPending() const { return bool(_grant); }
    void Settle();
    void SettleEarly();  ///< the window closes or the player leaves: also saves by force

private:
    std::function<void()> _grant;
};

}  // namespace Runtime
