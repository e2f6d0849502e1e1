#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Actors.h"

namespace Runtime {

/// An upgrade that a stage sells.
struct StageUpgradeConfigItem {
    int32_t upgradeId = 0;
    UpgradeType upgradeType{};
    int32_t target = 0;  ///< a stall; 0 when it concerns all
    float buffValue = 0;
    std::string goldRequired;
    bool customTitleLocalizeKey = false;
    engine::BigInt goldRequiredBigInt;
    FIELDS(StageUpgradeConfigItem, upgradeId, upgradeType, target, buffValue, goldRequired, customTitleLocalizeKey)
};

struct StageUpgradesConfigItem {
    int32_t stageId = 0;
    ResourceData starReward;
    std::vector<StageUpgradeConfigItem> upgrades;
    FIELDS(StageUpgradesConfigItem, stageId, starReward, upgrades)
};

void ConvertUpgrades(std::vector<StageUpgradeConfigItem>& upgrades);

/// The upgrades of a world's stages, one table for each world.
struct WorldUpgradeConfig : engine::Table, IShouldConvertConfig {
    std::vector<StageUpgradesConfigItem> items;

    const StageUpgradesConfigItem& GetUpgrades(int stageId) const;
    void Convert() override;
    FIELDS(WorldUpgradeConfig, items)
};

}  // namespace Runtime
