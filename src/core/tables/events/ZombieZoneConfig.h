#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct ZombieZoneConfigItem {
    int32_t zoneId = 0, unlockWorldId = 0, unlockStageId = 0;
    FIELDS(ZombieZoneConfigItem, zoneId, unlockWorldId, unlockStageId)
};

/// When the zones of the zombie hunt open.
struct ZombieZoneConfig : engine::Table {
    std::vector<ZombieZoneConfigItem> items;

    const ZombieZoneConfigItem& GetData(int zoneId) const {
        return FirstRow(items, &ZombieZoneConfigItem::zoneId, zoneId);
    }
    FIELDS(ZombieZoneConfig, items)
};

}  // namespace Runtime
