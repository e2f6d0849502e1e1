/*
 * Indexes template stalls by station number and converts their prices within that index.
 */
#include "core/tables/world/TemplateStallsWorldConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(TemplateStallsWorldConfig);

void TemplateStallsWorldConfig::buildIndex() {
    stageStallMachineMap = engine::indexRows(_items, &TemplateStageStallConfig::numberStation);
}

// Must run after buildIndex(): the map holds its own rows, so an empty map converts nothing, and
// _items keeps its numbers unconverted.
void TemplateStallsWorldConfig::Convert() {
    for (auto& [numberStation, stage] : stageStallMachineMap)
        for (TemplateStallConfigItem& stall : stage.stalls) stall.Convert();
}

}  // namespace Runtime
