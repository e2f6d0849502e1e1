#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/Rows.h"
#include "core/types/Foods.h"
#include "engine/number/BigInt.h"

namespace Runtime {

struct StallWithFood {
    int32_t stallId = 0;
    FoodType foodType{};
    FIELDS(StallWithFood, stallId, foodType)
};

struct StageWithTemplateConfigItem {
    int32_t stageId = 0;
    std::string objectiveProgressRequired;
    engine::BigInt objectiveProgressRequiredBigInt;
    bool useCustom = false;        ///< the stage has rows of its own in the world's tables
    int32_t templateConfigId = 0;  ///< its hundreds are the number of machines
    std::vector<StallWithFood> stalls;

    int GetNumberOfMachine() const { return templateConfigId / 100; }
    FoodType GetFoodType(int stallId) const { return RowAt(stalls, stallId).foodType; }
    FIELDS(StageWithTemplateConfigItem, stageId, objectiveProgressRequired, useCustom, templateConfigId, stalls)
};

struct WorldWithTemplateConfigItem {
    int32_t worldId = 0;
    std::vector<StageWithTemplateConfigItem> stages;

    const StageWithTemplateConfigItem& GetStage(int stageId) const { return RowAt(stages, stageId); }
    FIELDS(WorldWithTemplateConfigItem, worldId, stages)
};

/// The stages of a world, one table for each world.
struct WorldWithTemplateConfig : engine::Table, IShouldConvertConfig {
    std::vector<WorldWithTemplateConfigItem> items;

    const WorldWithTemplateConfigItem& Data() const { return items.at(0); }
    void Convert() override;
    FIELDS(WorldWithTemplateConfig, items)
};

}  // namespace Runtime
