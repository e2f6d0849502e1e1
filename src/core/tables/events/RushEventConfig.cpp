/*
 * Converts the quests for each variant of a rush, but the rank thresholds once, since its variants
 * share them.
 */
#include "core/tables/events/RushEventConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(RushEventConfig);

void RushEventConfig::Convert() {
    for (RushEventConfigItem& item : items) {
        for (RushEventAdaptiveDataConfigItem& data : item.adaptiveDataItems) ConvertQuests(data.questItems);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
