#pragma once
#include "core/tables/world/WorldStallConfig.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// The stalls of a world event, one table for each event.
struct StallsEventWorldConfig : WorldStallConfig {
    FIELDS_AND_BASE(StallsEventWorldConfig, WorldStallConfig)
};

}  // namespace Runtime
