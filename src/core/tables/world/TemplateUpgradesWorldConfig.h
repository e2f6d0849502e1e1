#pragma once
#include "core/resources/QuestConfigItem.h"
#include "core/tables/world/StallRows.h"
#include "core/tables/world/WorldUpgradeConfig.h"

namespace Runtime {

struct TemplateStageUpgradesConfigItem {
    int32_t templateId = 0;
    bool useCustomStar = false;  ///< the stage has the stars below, not those of its number of machines
    ResourceData starReward;
    std::vector<StageUpgradeConfigItem> upgrades;
    std::vector<QuestConfigItem> mainQuests;
    std::vector<StallStarConfig> stars;
    FIELDS(TemplateStageUpgradesConfigItem, templateId, useCustomStar, starReward, upgrades, mainQuests, stars)
};

/// Upgrades and quests of stages made from templates, one table for each template.
struct TemplateUpgradesWorldConfig : engine::Table, IShouldConvertConfig {
    std::vector<TemplateStageUpgradesConfigItem> items;

    const TemplateStageUpgradesConfigItem& GetUpgrades() const { return items.at(0); }
    void Convert() override;
    FIELDS(TemplateUpgradesWorldConfig, items)
};

}  // namespace Runtime
