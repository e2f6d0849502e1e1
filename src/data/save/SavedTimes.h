#pragma once
#include "engine/base/Ref.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerData;
struct PlayerSettingsData;

/// Keeps the saved times true when the device's clock was wrong, in place of the rules that compare with them.
///
/// What has happened never lies ahead, and of a time that does, less and less is left. A clock that ran ahead and was
/// set right breaks both: gifts, resets and cloud saves would wait for the wrong date, and a boost would last until
/// then. So whenever the clock jumps, it is noted how much is left of the times ahead. If it jumps back, these keep no
/// more than that, and what "has happened" later counts as now. Turning the clock back never pays by itself.
///
/// Perhaps it was right before: a phone whose battery was empty begins in 1970. Once the clock shows again what it
/// showed, the times are what they were, and what was done meanwhile was done just now: a boost lasts on, and a gift
/// doesn't come twice. Seasons are left alone, for they go by their calendar.
class SavedTimes : public engine::Shared {
public:
    engine::Ref<PlayerSettingsData> Device;

    /// For a player who was just loaded, before anything looks at the times.
    void Load(PlayerData& player);
    /// At every frame. True when the clock has jumped: the device slept, or somebody set it.
    bool Follow(PlayerData& player);

private:
    engine::DateTime _seen;  ///< what the clock showed in the last frame
};

}  // namespace Runtime
