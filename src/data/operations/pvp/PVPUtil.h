#pragma once
#include <string>

#include "core/config/SeasonConfigs.h"
#include "engine/base/Ref.h"

namespace Runtime {

/// The arena's seasons. Their calendar goes on while the game runs.
class PVPUtil : public engine::Shared {
public:
    /// The last of the list that has begun, else its first; a season of zeros when there is none.
    PvpSeason GetCurrentSeason() const;
    int64_t CurrentSeason() const { return GetCurrentSeason().SeasonId; }
    PvpSeason GetSeasonInfo(int64_t seasonId) const;
    bool IsAvailable() const;  ///< the current season isn't over
    bool IsInPlayTime() const;
    std::string GetLeftTimeToPlayString() const;
    int64_t GetCurrentPlayDayIndex() const;  ///< midnights since the season began
};

}  // namespace Runtime
