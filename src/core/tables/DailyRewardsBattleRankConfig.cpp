/*
 * Invokes the TABLE macro for DailyRewardsBattleRankConfig, whose tiers are looked up by rank.
 */
#include "core/tables/DailyRewardsBattleRankConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(DailyRewardsBattleRankConfig);

}  // namespace Runtime
