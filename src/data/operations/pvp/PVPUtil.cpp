/*
 * Answers questions about the arena's calendar by reading the remote configuration and the clock
 * anew on each call, with nothing remembered in between. Without seasons the result is a default
 * one.
 */
#include "data/operations/pvp/PVPUtil.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

PvpSeason PVPUtil::GetCurrentSeason() const {
    const std::vector<PvpSeason> seasons = Get<RemoteConfigManager>().GetPVPArenaSeason().Seasons;
    if (seasons.empty()) return {};
    const engine::DateTime now = Get<TimeManager>().Now();
    PvpSeason current = seasons.front();
    // Goes by position in the list, not by the latest start, so the seasons must be listed in
    // order of their start.
    for (const PvpSeason& season : seasons)
        if (season.StartTime <= now) current = season;
    return current;
}

PvpSeason PVPUtil::GetSeasonInfo(int64_t seasonId) const {
    const std::vector<PvpSeason> seasons = Get<RemoteConfigManager>().GetPVPArenaSeason().Seasons;
    const auto found = std::ranges::find(seasons, seasonId, &PvpSeason::SeasonId);
    return found == seasons.end() ? PvpSeason() : *found;
}

bool PVPUtil::IsAvailable() const { return GetCurrentSeason().EndTime > Get<TimeManager>().Now(); }

bool PVPUtil::IsInPlayTime() const { return IsAvailable() && GetCurrentSeason().StartTime <= Get<TimeManager>().Now(); }

std::string PVPUtil::GetLeftTimeToPlayString() const {
    return StringExtensions::GetFormatedTime(GetCurrentSeason().StartTime - Get<TimeManager>().Now());
}

// Subtracts day numbers, not elapsed hours: a season begun at 22:00 is at index 1 three hours
// later.
int64_t PVPUtil::GetCurrentPlayDayIndex() const {
    const TimeManager& clock = Get<TimeManager>();
    return clock.NowInDay() - clock.GetTimeInInterval(GetCurrentSeason().StartTime, clock.DayInSeconds());
}

}  // namespace Runtime
