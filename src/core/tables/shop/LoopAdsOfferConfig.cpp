/*
 * Puts LoopAdsOfferConfig through the TABLE macro, with no further code.
 */
#include "core/tables/shop/LoopAdsOfferConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LoopAdsOfferConfig);

}  // namespace Runtime
