/*
 * Lets each rival row convert itself, so no parsing is repeated here.
 */
#include "core/tables/events/IntervalTournamentBotConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(IntervalTournamentBotConfig);

void IntervalTournamentBotConfig::Convert() {
    for (EventsOfferBotsConfigItem& item : items) item.Convert();
}

}  // namespace Runtime
