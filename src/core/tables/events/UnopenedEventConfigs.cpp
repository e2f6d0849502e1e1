/*
 * Sets up one table for each of the four games and holds the conversion that they all inherit.
 */
#include "core/tables/events/UnopenedEventConfigs.h"

namespace Runtime {

TABLE(CardFlipEventConfig);
TABLE(CarSmashEventConfig);
TABLE(PingoEventConfig);
TABLE(PlinkoEventConfig);

void UnopenedEventConfig::Convert() {
    for (UnopenedEventConfigItem& item : items) {
        ConvertQuests(item.quests);
        ConvertThresholds(item.thresholdItems);
    }
}

}  // namespace Runtime
