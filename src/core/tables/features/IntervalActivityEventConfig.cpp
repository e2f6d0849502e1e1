/*
 * Sets up the table of coins that appear on the stage.
 */
#include "core/tables/features/IntervalActivityEventConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(IntervalActivityEventConfig);

}  // namespace Runtime
