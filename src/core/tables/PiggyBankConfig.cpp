/*
 * Invokes the TABLE macro for PiggyBankConfig inside namespace Runtime.
 */
#include "core/tables/PiggyBankConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(PiggyBankConfig);

}  // namespace Runtime
