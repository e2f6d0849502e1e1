/*
 * Sets up the table of slots for the small wheel.
 */
#include "core/tables/features/LuckyDrawConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LuckyDrawConfig);

}  // namespace Runtime
