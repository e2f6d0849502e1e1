/*
 * Turns the objective of each stage in each world from text into a big number. The text stays as
 * it was, and the number is valid only after Convert.
 */
#include "core/tables/world/WorldWithTemplateConfig.h"

#include "core/config/TableTypes.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(WorldWithTemplateConfig);

void WorldWithTemplateConfig::Convert() {
    for (WorldWithTemplateConfigItem& world : items)
        for (StageWithTemplateConfigItem& stage : world.stages)
            stage.objectiveProgressRequiredBigInt =
                StringExtensions::ParseToBigInteger(stage.objectiveProgressRequired);
}

}  // namespace Runtime
