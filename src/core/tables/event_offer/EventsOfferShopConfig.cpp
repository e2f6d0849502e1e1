/*
 * Expands TABLE for the free shop reward table.
 */
#include "core/tables/event_offer/EventsOfferShopConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferShopConfig);

}  // namespace Runtime
