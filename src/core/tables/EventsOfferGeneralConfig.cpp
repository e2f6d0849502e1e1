/*
 * Invokes the TABLE macro for EventsOfferGeneralConfig inside namespace Runtime.
 */
#include "core/tables/EventsOfferGeneralConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferGeneralConfig);

}  // namespace Runtime
