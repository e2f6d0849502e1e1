/*
 * Holds the TABLE line of EventsOfferChestsConfig, whose lookup is inline in the header.
 */
#include "core/tables/event_offer/EventsOfferChestsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferChestsConfig);

}  // namespace Runtime
