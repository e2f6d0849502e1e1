/*
 * Sets up the table that names the product of each offer.
 */
#include "core/tables/events/SpecialEventOfferConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(SpecialEventOfferConfig);

}  // namespace Runtime
