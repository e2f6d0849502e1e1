/*
 * Expands TABLE for the tournament's points and rewards.
 */
#include "core/tables/events/IntervalTournamentEventConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(IntervalTournamentEventConfig);

}  // namespace Runtime
