/*
 * Passes the conversion on to the rows, which parse their bots' amounts themselves.
 */
#include "core/tables/event_offer/EventsOfferBotsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferBotsConfig);

void EventsOfferBotsConfig::Convert() {
    for (EventsOfferBotsConfigItem& item : items) item.Convert();
}

}  // namespace Runtime
