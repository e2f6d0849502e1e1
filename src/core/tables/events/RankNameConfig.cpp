/*
 * Expands TABLE for the names of the rivals.
 */
#include "core/tables/events/RankNameConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(RankNameConfig);

}  // namespace Runtime
