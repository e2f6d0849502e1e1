/*
 * Puts PiggyBankConfig through the TABLE macro; lookups are inline in the header.
 */
#include "core/tables/shop/PiggyBankConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(PiggyBankConfig);

}  // namespace Runtime
