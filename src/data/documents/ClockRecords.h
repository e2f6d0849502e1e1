#pragma once
#include <string>

#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// A saved time, and how much was left of it when it was set.
struct PlayerTimeLeftData : engine::Shared {
    engine::DateTime Time;
    double Seconds = 0;
    /// What it is while the clock shows another time, by the seconds that the clock must be set by for that.
    engine::Map<int64_t, engine::DateTime> Before = decltype(Before)::make();

    static void describe(engine::Fields<PlayerTimeLeftData>& f);
};

/// The season of an event that was left last, with all that the player had there.
struct PlayerSeasonAsideData : engine::Shared {
    int64_t SeasonId = 0;
    int64_t RunningSeasonId = 0;                   ///< that took its place
    engine::Map<std::string, std::string> Values;  ///< as JSON

    static void describe(engine::Fields<PlayerSeasonAsideData>& f);
};

/// What the game remembers in case that the device's clock is wrong.
struct PlayerClockData : engine::Shared {
    engine::DateTime Seen;   ///< what it showed last
    engine::DateTime Since;  ///< what it showed when it was last set
    int64_t SetBy = 0;       ///< by so many seconds; the player may as well have been away for them
    int64_t Ahead = 0;       ///< it can't run ahead by more seconds, since it was never set forward by more
    engine::Map<std::string, engine::Ref<PlayerTimeLeftData>> TimesLeft =
        decltype(TimesLeft)::make();  ///< by where the time is saved
    engine::Map<std::string, engine::Ref<PlayerSeasonAsideData>> Seasons = decltype(Seasons)::make();  ///< by event
    engine::Map<std::string, engine::List<int64_t>> PaidSeasons = decltype(PaidSeasons)::make();       ///< by event
    /// Those that were left before, the last one first.
    engine::Map<std::string, engine::List<engine::Ref<PlayerSeasonAsideData>>> OlderSeasons =
        decltype(OlderSeasons)::make();

    static void describe(engine::Fields<PlayerClockData>& f);
};

}  // namespace Runtime
