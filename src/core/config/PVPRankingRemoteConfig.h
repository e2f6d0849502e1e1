#pragma once
#include <utility>
#include <vector>

#include "engine/reflect/Fields.h"

namespace Runtime {

/// One rank of the arena.
struct PVPRankingRemote {
    int32_t RankId = 0;
    int32_t NumberOfPlayer = 0;
    float PercentUp = 0;
    float PercentDown = 0;
    float MaxPower = 0;  ///< 0: no limit

    static void describe(engine::Fields<PVPRankingRemote>& f);
};

struct PVPPowerRange {
    int32_t MinPower = 0;
    int32_t MaxPower = 0;

    static void describe(engine::Fields<PVPPowerRange>& f);
};

/// How the arena finds opponents and lets players rise and fall. What a given value lacks is zero.
struct PVPRankingRemoteConfig {
    float PowerFactor = 0;
    float PowerRate = 0;
    float EloRate = 0;
    int32_t NumberAvgCount = 0;
    int32_t HigherMMSOpponentCount = 0;
    int32_t LowerMMSOpponentCount = 0;
    std::vector<PVPRankingRemote> Ranks;
    std::vector<PVPPowerRange> FirstRankPowerRanges;

    static PVPRankingRemoteConfig GetDefault();

    /// The score by which opponents are matched.
    int CalculateMMS(int elo, int64_t power) const;
    /// How many opponents shall be stronger, and how many weaker.
    std::pair<int, int> GetOpponentPoolSplit(int poolSize) const;

    static void describe(engine::Fields<PVPRankingRemoteConfig>& f);
};

}  // namespace Runtime
