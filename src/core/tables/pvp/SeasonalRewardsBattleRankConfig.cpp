/*
 * Invokes TABLE for the season's arena rewards; GetData is inline.
 */
#include "core/tables/pvp/SeasonalRewardsBattleRankConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(SeasonalRewardsBattleRankConfig);

}  // namespace Runtime
