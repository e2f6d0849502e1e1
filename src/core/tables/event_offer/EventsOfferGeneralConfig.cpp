/*
 * Holds the TABLE line of EventsOfferGeneralConfig, whose lookup is inline in the header.
 */
#include "core/tables/event_offer/EventsOfferGeneralConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferGeneralConfig);

}  // namespace Runtime
