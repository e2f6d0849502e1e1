/*
 * Sets up the table of the wandering investor's times and gems.
 */
#include "core/tables/features/InvestorConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(InvestorConfig);

}  // namespace Runtime
