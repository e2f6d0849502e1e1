/*
 * Passes the quests and rank thresholds of each boat season to the shared converters, which get
 * them by name.
 */
#include "core/tables/events/BoatBreakerEventConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(BoatBreakerEventConfig);

void BoatBreakerEventConfig::Convert() {
    for (BoatBreakerEventConfigItem& item : items) {
        ConvertQuests(item.quests);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
