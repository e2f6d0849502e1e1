#pragma once
#include <algorithm>

#include "engine/time/DateTime.h"

namespace Runtime {

/// The time for which stalls have earned without the player, until he has been paid for it. Until then it lies in the
/// save, as a last-seen time that stays so far behind: no further absence, loading screen, reload or kill loses it.
class Absence {
public:
    explicit Absence(engine::DateTime& lastSeen) : _lastSeen(lastSeen) {}

    void EndAt(engine::DateTime now) {
        if (now < _lastSeen && _owed > engine::TimeSpan()) return SeePlayerAt(now);  // the clock was set back meanwhile
        const bool wasEverHere = _lastSeen != engine::DateTime();
        _owed = wasEverHere ? std::max(now - _lastSeen, engine::TimeSpan()) : engine::TimeSpan();
    }
    void SeePlayerAt(engine::DateTime now) { _lastSeen = now - _owed; }
    void RestartAt(engine::DateTime now) {
        _owed = {};
        _lastSeen = now;
    }
    double Seconds() const { return _owed.totalSeconds(); }

private:
    engine::DateTime& _lastSeen;
    engine::TimeSpan _owed;
};

}  // namespace Runtime
