/*
 * Runs the shared quest and threshold converters over each egg hunt season; its other lists need
 * no such step.
 */
#include "core/tables/events/EasterEggEventConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(EasterEggEventConfig);

void EasterEggEventConfig::Convert() {
    for (EasterEggEventConfigItem& item : items) {
        ConvertQuests(item.quests);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
