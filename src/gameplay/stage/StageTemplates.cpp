/*
 * Turns template rows into the rows of a particular stage by scaling their gold prices.
 * TemplateFactors works out the multipliers for a world and stage, and ScaleUpgrades and MakeStall
 * apply them to copies, so the templates stay as they were.
 */
#include "gameplay/stage/StageTemplates.h"

#include <algorithm>

#include "core/util/MathHelper.h"

namespace Runtime {

TemplateFactors::TemplateFactors(const TemplateInfoWorldConfigItem& config, int worldId, int stageId) {
    // A custom row for this very stage replaces the whole reckoning. It is also the only source of
    // a ticket count other than the default.
    if (const TemplateStageCustomFactor* own = config.TryGetCustomStageFactor(worldId, stageId)) {
        price = own->customMultiplyValue;
        firstStall = own->customFirstMachineFactor;
        lootingTickets = own->customOverrideCrowbar;
        return;
    }
    TemplateStageFactor row;
    // The last row that fits wins, so the rows must be sorted by rising worldMinApply. With rows
    // from worlds 1 and 5, world 7 takes the second one and lies 2 worlds into it. Its stage 3
    // then counts as step 3 + 7 * 2 = 17.
    for (const TemplateStageFactor& factor : config.stageFactors)
        if (factor.worldMinApply <= worldId) row = factor;
    const int worlds = worldId - row.worldMinApply;
    price = row.previousScaleValue + row.stageFactor * float(stageId + STAGES_IN_WORLD * worlds);
    firstStall = row.previousFirstMachineStageScale + row.firstMachineStageFactor * float(worlds);
}

std::vector<StageUpgradeConfigItem> ScaleUpgrades(std::vector<StageUpgradeConfigItem> upgrades, float factor) {
    for (StageUpgradeConfigItem& upgrade : upgrades) {
        upgrade.goldRequiredBigInt = MathHelper::MultiplyCeil(upgrade.goldRequiredBigInt, factor);
        // Cleared because it would still hold the price from before scaling.
        upgrade.goldRequired.clear();
        upgrade.customTitleLocalizeKey = false;
    }
    return upgrades;
}

StallConfigItem MakeStall(const TemplateStallConfigItem& source, FoodType food, const TemplateFactors& factors) {
    StallConfigItem stall;
    stall.stallId = source.stallId;
    stall.unlockConditionStallId = source.unlockConditionStallId;
    stall.foodType = food;
    stall.orderProduceTime = source.orderProduceTime;
    stall.baseGoldProfitBigInt = source.baseGoldProfitBigInt;
    // Only stall 1 is unlocked at the firstStall factor. Its level upgrades follow the general
    // price factor like those of the other stalls, and base profit isn't scaled at all.
    stall.unlockGoldRequiredBigInt = MathHelper::MultiplyCeil(source.unlockGoldRequiredBigInt,
                                                              source.stallId == 1 ? factors.firstStall : factors.price);
    stall.baseGoldUpgradeRequiredBigInt = MathHelper::MultiplyCeil(source.baseGoldUpgradeRequiredBigInt, factors.price);
    return stall;
}

// Gives 0 for an empty list.
int HighestLevel(const std::vector<StallStarConfig>& stars) {
    int highest = 0;
    for (const StallStarConfig& star : stars) highest = std::max(highest, star.starLevelRequired);
    return highest;
}

}  // namespace Runtime
