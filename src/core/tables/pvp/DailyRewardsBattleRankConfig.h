#pragma once
#include "core/tables/Rows.h"
#include "core/tables/pvp/BattleRankRewardRows.h"

namespace Runtime {

/// Arena rewards of each day, by rank and place.
struct DailyRewardsBattleRankConfig : engine::Table {
    std::vector<RewadsBattleRankTierConfigItem> tiers;

    const RewadsBattleRankTierConfigItem& GetData(int rankId) const { return RankTier(tiers, rankId); }
    FIELDS(DailyRewardsBattleRankConfig, tiers)
};

}  // namespace Runtime
