/*
 * Holds the seasons of events, of the arena and of rush events as plain data, whose `describe`
 * functions name the fields for `engine::Fields`. `MergeEventSeasons` joins a second list of event
 * seasons to one already held.
 */
#pragma once
#include <vector>

#include "core/config/EventTriggerData.h"

namespace Runtime {

/// The calendar of an event.
struct EventTriggerSeasonConfig {
    std::vector<EventTriggerData> Seasons;

    static void describe(engine::Fields<EventTriggerSeasonConfig>& f) {
        f.saved<&EventTriggerSeasonConfig::Seasons>("Seasons", "seasons");
    }
};

// The last element of `original` sets the limit, so that list has to be in order of end time. If
// it ends on day 10, an added season that ends on day 10 is left out and one that ends on day 11
// is kept, whenever it starts.
struct EventTriggerDataExtensions {
    /// All of `original` and what ends after it of `adding`.
    static std::vector<EventTriggerData> MergeEventSeasons(std::vector<EventTriggerData> original,
                                                           const std::vector<EventTriggerData>& adding);
};

/// A season of the arena or of a rush event.
struct PvpSeason {
    engine::DateTime StartTime;
    engine::DateTime EndTime;
    int64_t SeasonId = 0;

    static void describe(engine::Fields<PvpSeason>& f) {
        f.saved<&PvpSeason::StartTime>("StartTime", "start_time");
        f.saved<&PvpSeason::EndTime>("EndTime", "end_time");
        // The second name is "id", not the snake-case form of the member's name as in the other
        // fields.
        f.saved<&PvpSeason::SeasonId>("SeasonId", "id");
    }
};

struct PvpSeasonConfig {
    std::vector<PvpSeason> Seasons;

    static void describe(engine::Fields<PvpSeasonConfig>& f) {
        f.saved<&PvpSeasonConfig::Seasons>("Seasons", "seasons");
    }
};

struct RushEventRemoteConfig {
    std::vector<PvpSeason> Seasons;
    int32_t NumberInTable = 0;  ///< players of one leaderboard
    int32_t BotInTable = 0;

    static void describe(engine::Fields<RushEventRemoteConfig>& f) {
        f.saved<&RushEventRemoteConfig::Seasons>("Seasons", "seasons");
        f.saved<&RushEventRemoteConfig::NumberInTable>("NumberInTable", "number_in_table");
        f.saved<&RushEventRemoteConfig::BotInTable>("BotInTable", "bot_in_table");
    }
};

}  // namespace Runtime
