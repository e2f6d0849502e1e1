#pragma once
#include "core/tables/BattleRankRewardRows.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// Arena rewards of each day, by rank and place.
struct DailyRewardsBattleRankConfig : engine::Table {
    std::vector<RewadsBattleRankTierConfigItem> tiers;

    const RewadsBattleRankTierConfigItem& GetData(int rankId) const { return RankTier(tiers, rankId); }
    FIELDS(DailyRewardsBattleRankConfig, tiers)
};

}  // namespace Runtime
