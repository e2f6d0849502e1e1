/*
 * Invokes TABLE for the daily arena rewards; GetData is inline.
 */
#include "core/tables/pvp/DailyRewardsBattleRankConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(DailyRewardsBattleRankConfig);

}  // namespace Runtime
