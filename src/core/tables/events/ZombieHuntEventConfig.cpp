/*
 * Sets up the zombie hunt's table and converts the quests and thresholds of every season in place.
 */
#include "core/tables/events/ZombieHuntEventConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(ZombieHuntEventConfig);

void ZombieHuntEventConfig::Convert() {
    for (ZombieHuntEventConfigItem& item : items) {
        ConvertQuests(item.quests);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
