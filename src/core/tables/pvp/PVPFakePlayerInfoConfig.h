#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct PVPFakePlayerInfoConfigName {
    std::string name;
    FIELDS(PVPFakePlayerInfoConfigName, name)
};

struct PVPFakePlayerInfoConfigItem {
    std::vector<PVPFakePlayerInfoConfigName> names;
    FIELDS(PVPFakePlayerInfoConfigItem, names)
};

/// Names of made-up players, in the arena and in all rankings.
struct PVPFakePlayerInfoConfig : engine::Table {
    std::vector<PVPFakePlayerInfoConfigItem> items;

    const PVPFakePlayerInfoConfigItem& Data() const { return items.at(0); }
    FIELDS(PVPFakePlayerInfoConfig, items)
};

}  // namespace Runtime
