#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct StageConfigItem {
    int32_t worldId = 0, stageId = 0;
    int64_t startGold = 0;
    float optimalPlay = 0;
    std::string completeStageGoldRequired;
    ResourceRows completeRewards;
    engine::BigInt completeStageGoldRequiredBigInt;
    FIELDS(StageConfigItem, worldId, stageId, startGold, optimalPlay, completeStageGoldRequired, completeRewards)
};

/// Start and end of a world's own stages, one table for each world.
struct WorldInfoConfig : engine::Table, IShouldConvertConfig {
    std::vector<StageConfigItem> items;

    const StageConfigItem& GetInfo(int stageId) const;
    void Convert() override;
    FIELDS(WorldInfoConfig, items)
};

}  // namespace Runtime
