/*
 * Puts CurrencyGuideConfig through the TABLE macro, leaving lookups to the header.
 */
#include "core/tables/world/CurrencyGuideConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CurrencyGuideConfig);

}  // namespace Runtime
