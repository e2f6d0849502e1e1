/*
 * Invokes the TABLE macro for EventsOfferShopConfig inside namespace Runtime.
 */
#include "core/tables/EventsOfferShopConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferShopConfig);

}  // namespace Runtime
