#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/world/StallRows.h"

namespace Runtime {

struct TemplateStallConfigItem : StallPrices {
    int32_t stallId = 0, unlockConditionStallId = 0;
    float orderProduceTime = 0;  ///< seconds
    FIELDS_AND_BASE(TemplateStallConfigItem, StallPrices, stallId, unlockConditionStallId, orderProduceTime)
};

struct TemplateStageStallConfig {
    int32_t numberStation = 0;
    std::vector<StallStarConfig> stars;
    std::vector<TemplateStallConfigItem> stalls;
    FIELDS(TemplateStageStallConfig, numberStation, stars, stalls)
};

/// The stalls of stages made from templates, one table for each number of machines.
struct TemplateStallsWorldConfig : engine::Table, IShouldConvertConfig {
    std::vector<TemplateStageStallConfig> _items;
    engine::Map<int32_t, TemplateStageStallConfig> stageStallMachineMap;

    /// None when there is no entry.
    const TemplateStageStallConfig* TryGetStallsMachines(int numberStation) const {
        return stageStallMachineMap.find(numberStation);
    }
    void buildIndex() override;
    void Convert() override;
    FIELDS(TemplateStallsWorldConfig, _items)
};

}  // namespace Runtime
