/*
 * Invokes the TABLE macro for EventsOfferChestsConfig inside namespace Runtime.
 */
#include "core/tables/EventsOfferChestsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferChestsConfig);

}  // namespace Runtime
