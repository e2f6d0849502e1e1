/*
 * Expands TABLE for the rewards of the places.
 */
#include "core/tables/events/RankRewardConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RankRewardConfig);

}  // namespace Runtime
