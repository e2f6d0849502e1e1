#pragma once
#include "core/tables/world/WorldUpgradeConfig.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// The upgrades of a world event, one table for each event.
struct UpgradesEventWorldConfig : WorldUpgradeConfig {
    FIELDS_AND_BASE(UpgradesEventWorldConfig, WorldUpgradeConfig)
};

}  // namespace Runtime
