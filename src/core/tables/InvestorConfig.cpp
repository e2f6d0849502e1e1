/*
 * Invokes the TABLE macro for InvestorConfig inside namespace Runtime.
 */
#include "core/tables/InvestorConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(InvestorConfig);

}  // namespace Runtime
