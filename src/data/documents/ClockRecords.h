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
    /// What it was before the clock went back, by the seconds that it went.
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
    engine::DateTime Seen;  ///< what it showed last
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
