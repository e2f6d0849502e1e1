/*
 * Converts the event's quests column by column, leaving the work on a single list to
 * ConvertQuests.
 */
#include "core/tables/event_offer/EventsOfferQuestsConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(EventsOfferQuestsConfig);

void EventsOfferQuestsConfig::Convert() {
    for (EventsOfferQuestsConfigItem& item : items)
        for (EventsOfferQuestsColumnConfigItem& column : item.columns) ConvertQuests(column.quests);
}

}  // namespace Runtime
