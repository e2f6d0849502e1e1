#pragma once
#include "core/tables/world/TemplateInfoWorldConfig.h"
#include "core/tables/world/TemplateStallsWorldConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/tables/world/WorldUpgradeConfig.h"

namespace Runtime {

/// How a world's stages grow dearer than the templates that they are made from.
struct TemplateFactors {
    TemplateFactors(const TemplateInfoWorldConfigItem& config, int worldId, int stageId);

    static constexpr int STAGES_IN_WORLD = 7;
    float price = 1;
    float firstStall = 1;  ///< the price of the first stall and the gold to buy it with
    int lootingTickets = 7;
};

std::vector<StageUpgradeConfigItem> ScaleUpgrades(std::vector<StageUpgradeConfigItem> upgrades, float factor);
StallConfigItem MakeStall(const TemplateStallConfigItem& source, FoodType food, const TemplateFactors& factors);
int HighestLevel(const std::vector<StallStarConfig>& stars);

}  // namespace Runtime
