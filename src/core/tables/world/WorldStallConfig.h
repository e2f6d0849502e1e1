#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/world/StallRows.h"
#include "core/types/Foods.h"

namespace Runtime {

/// A stall as its stage uses it.
struct StallConfigItem : StallPrices {
    int32_t stallId = 0, unlockConditionStallId = 0;
    FoodType foodType{};
    float orderProduceTime = 0;  ///< seconds
    bool customFactor = false;   ///< its profit and prices grow by factors of its own
    float customGoldProfitFactor = 0, customGoldUpgradeFactor = 0;
    FIELDS_AND_BASE(StallConfigItem, StallPrices, stallId, unlockConditionStallId, foodType, orderProduceTime,
                    customFactor, customGoldProfitFactor, customGoldUpgradeFactor)
};

struct StageStallConfig {
    int32_t stageId = 0;
    std::vector<StallStarConfig> stars;
    std::vector<StallConfigItem> stalls;
    FIELDS(StageStallConfig, stageId, stars, stalls)
};

/// The stalls of a world's own stages, one table for each world.
struct WorldStallConfig : engine::Table, IShouldConvertConfig {
    std::vector<StageStallConfig> _items;
    engine::Map<int32_t, StageStallConfig> stageStallMachineMap;

    /// None when the stage has no entry.
    const StageStallConfig* TryGetStallsMachines(int stageId) const;
    void buildIndex() override;
    void Convert() override;
    FIELDS(WorldStallConfig, _items)
};

}  // namespace Runtime
