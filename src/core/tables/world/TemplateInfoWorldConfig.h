#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// How prices grow from a world on.
struct TemplateStageFactor {
    float stageFactor = 0;         ///< growth for each stage
    float previousScaleValue = 0;  ///< factor of the prices at the row's first world, before its first stage
    int32_t worldMinApply = 0;
    float firstMachineStageFactor = 0;         ///< growth of the first stall's factor for each world
    float previousFirstMachineStageScale = 0;  ///< that factor at the row's first world
    int32_t crowbarOverrideQuestRewards = 0;
    FIELDS(TemplateStageFactor, stageFactor, previousScaleValue, worldMinApply, firstMachineStageFactor,
           previousFirstMachineStageScale, crowbarOverrideQuestRewards)
};

struct TemplateInfoStageConfigItem {
    int32_t stageId = 0;
    int64_t startGold = 0;
    FIELDS(TemplateInfoStageConfigItem, stageId, startGold)
};

/// Factors of a single stage in place of the grown ones.
struct TemplateStageCustomFactor {
    int32_t customStageId = 0, customWorldId = 0;
    float customMultiplyValue = 0;
    int32_t customOverrideCrowbar = 0;  ///< looting tickets in place of those of the stage's quests
    float customFirstMachineFactor = 0;
    FIELDS(TemplateStageCustomFactor, customStageId, customWorldId, customMultiplyValue, customOverrideCrowbar,
           customFirstMachineFactor)
};

struct TemplateCompleteStageCostConfigItem {
    int32_t numberStation = 0;
    std::string completeStageGoldRequired;
    ResourceRows completeRewards;
    engine::BigInt completeStageGoldRequiredBigInt;
    FIELDS(TemplateCompleteStageCostConfigItem, numberStation, completeStageGoldRequired, completeRewards)
};

struct TemplateInfoWorldConfigItem {
    std::vector<TemplateStageFactor> stageFactors;
    std::vector<TemplateInfoStageConfigItem> stages;
    std::vector<TemplateStageCustomFactor> customStageFactors;
    std::vector<TemplateCompleteStageCostConfigItem> stations;

    const TemplateInfoStageConfigItem& GetStage(int stageId) const { return RowAt(stages, stageId); }
    /// None when the stage has no factors of its own.
    const TemplateStageCustomFactor* TryGetCustomStageFactor(int worldId, int stageId) const;
    const TemplateCompleteStageCostConfigItem& GetCompleteCost(int numberMachine) const {
        return FirstRow(stations, &TemplateCompleteStageCostConfigItem::numberStation, numberMachine);
    }
    FIELDS(TemplateInfoWorldConfigItem, stageFactors, stages, customStageFactors, stations)
};

/// What all stages made from templates share.
struct TemplateInfoWorldConfig : engine::Table, IShouldConvertConfig {
    std::vector<TemplateInfoWorldConfigItem> items;

    const TemplateInfoWorldConfigItem& Data() const { return items.at(0); }
    void Convert() override;
    FIELDS(TemplateInfoWorldConfig, items)
};

}  // namespace Runtime
