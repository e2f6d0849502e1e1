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
/// then. So a time that "has happened" later counts as now, and one ahead keeps no more than was left when it was set.
/// Turning the clock back never pays by itself.
///
/// Perhaps it was right before: a phone whose battery was empty begins in 1970. Once the clock shows again what it
/// showed, the times are what they were. Seasons are left alone, for they go by their calendar.
class SavedTimes : public engine::Shared {
public:
    engine::Ref<PlayerSettingsData> Device;

    /// For a player who was just loaded, before anything looks at the times.
    void Load(PlayerData& player);
    /// At every frame; it looks once a second, and at once when the clock went back. True when somebody set it back.
    bool Follow(PlayerData& player);

private:
    void Correct(PlayerData& player, engine::DateTime now);

    engine::DateTime _seen;  ///< what the clock showed at the last look
};

}  // namespace Runtime
