/*
 * Finds the factors set for a single stage, and turns the completion costs from text into big
 * integers once the rows are loaded.
 */
#include "core/tables/world/TemplateInfoWorldConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(TemplateInfoWorldConfig);

// Both ids must match; null tells the caller that this stage has no override.
const TemplateStageCustomFactor* TemplateInfoWorldConfigItem::TryGetCustomStageFactor(int worldId, int stageId) const {
    for (const TemplateStageCustomFactor& factor : customStageFactors)
        if (factor.customWorldId == worldId && factor.customStageId == stageId) return &factor;
    return nullptr;
}

void TemplateInfoWorldConfig::Convert() {
    // Converts the first row only, the same one that Data() returns; an empty table throws here.
    for (TemplateCompleteStageCostConfigItem& station : items.at(0).stations)
        station.completeStageGoldRequiredBigInt =
            StringExtensions::ParseToBigInteger(station.completeStageGoldRequired);
}

}  // namespace Runtime
