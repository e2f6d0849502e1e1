#pragma once
#include "core/resources/ResourceData.h"

namespace Runtime {

/// What a range of ranks receives.
struct RushEventRankRewardConfigItem {
    ResourceRows rankRewards;
    int32_t rankRewardId = 0;
    int32_t highestRank = 0;  ///< the best one, which is the smaller number
    int32_t lowestRank = 0;   ///< 0: every rank below
    FIELDS(RushEventRankRewardConfigItem, rankRewards, rankRewardId, highestRank, lowestRank)
};

}  // namespace Runtime
