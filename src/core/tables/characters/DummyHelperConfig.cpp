/*
 * Holds the TABLE line of DummyHelperConfig, whose lookups are inline in the header.
 */
#include "core/tables/characters/DummyHelperConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(DummyHelperConfig);

}  // namespace Runtime
