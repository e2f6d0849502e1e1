#include "data/operations/pvp/PVPUtil.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

void PVPUtil::Init() { pvpSeasonConfig = Get<RemoteConfigManager>().GetPVPArenaSeason(); }

PvpSeason PVPUtil::GetCurrentSeason() const {
    if (pvpSeasonConfig.Seasons.empty()) return {};
    const engine::DateTime now = Get<TimeManager>().Now();
    PvpSeason current = pvpSeasonConfig.Seasons.front();
    for (const PvpSeason& season : pvpSeasonConfig.Seasons)
        if (season.StartTime <= now) current = season;
    return current;
}

PvpSeason PVPUtil::GetSeasonInfo(int64_t seasonId) const {
    const auto found = std::ranges::find(pvpSeasonConfig.Seasons, seasonId, &PvpSeason::SeasonId);
    return found == pvpSeasonConfig.Seasons.end() ? PvpSeason() : *found;
}

bool PVPUtil::IsAvailable() const { return GetCurrentSeason().EndTime > Get<TimeManager>().Now(); }

bool PVPUtil::IsInPlayTime() const { return IsAvailable() && GetCurrentSeason().StartTime <= Get<TimeManager>().Now(); }

std::string PVPUtil::GetLeftTimeToPlayString() const {
    return StringExtensions::GetFormatedTime(GetCurrentSeason().StartTime - Get<TimeManager>().Now());
}

int64_t PVPUtil::GetCurrentPlayDayIndex() const {
    const TimeManager& clock = Get<TimeManager>();
    return clock.NowInDay() - clock.GetTimeInInterval(GetCurrentSeason().StartTime, clock.DayInSeconds());
}

}  // namespace Runtime
