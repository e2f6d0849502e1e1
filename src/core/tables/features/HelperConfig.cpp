/*
 * Sets up the table of times and prices for the helper.
 */
#include "core/tables/features/HelperConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(HelperConfig);

}  // namespace Runtime
