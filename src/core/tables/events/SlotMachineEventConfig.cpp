/*
 * Sets up the slot machine's table, converts its rows in place and finds what a line of equal
 * dishes pays.
 */
#include "core/tables/events/SlotMachineEventConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(SlotMachineEventConfig);

// Both values must match exactly: 3 dishes at level 2 need a row with 3 and 2, and no lower level
// stands in. Without a match the caller gets the empty row.
const SlotMachineMatchTypeConfigItem& SlotMachineEventConfigItem::GetMatchTypeConfig(int requireNumber,
                                                                                     int level) const {
    for (const SlotMachineMatchTypeConfigItem& item : matchTypeItems)
        if (item.matchTypeRequireNumber == requireNumber && item.matchTypeRequireLevel == level) return item;
    return EmptyRow<SlotMachineMatchTypeConfigItem>();
}

void SlotMachineEventConfig::Convert() {
    for (SlotMachineEventConfigItem& item : items) {
        ConvertQuests(item.quests);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
