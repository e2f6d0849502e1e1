#pragma once
#include "core/tables/Rows.h"
#include "core/tables/pvp/BattleRankRewardRows.h"

namespace Runtime {

/// Arena rewards at the end of a season, by rank and place.
struct SeasonalRewardsBattleRankConfig : engine::Table {
    std::vector<RewadsBattleRankTierConfigItem> tiers;

    const RewadsBattleRankTierConfigItem& GetData(int rankId) const { return RankTier(tiers, rankId); }
    FIELDS(SeasonalRewardsBattleRankConfig, tiers)
};

}  // namespace Runtime
