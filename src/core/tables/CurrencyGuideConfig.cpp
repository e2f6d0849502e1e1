/*
 * Invokes the TABLE macro for CurrencyGuideConfig inside namespace Runtime.
 */
#include "core/tables/CurrencyGuideConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(CurrencyGuideConfig);

}  // namespace Runtime
