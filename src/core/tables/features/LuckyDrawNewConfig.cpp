/*
 * Sets up the table of the wheel that has tiers.
 */
#include "core/tables/features/LuckyDrawNewConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LuckyDrawNewConfig);

}  // namespace Runtime
