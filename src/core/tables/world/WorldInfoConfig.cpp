/*
 * Answers the start and goal of a stage, after the remote balance has had its chance to name
 * another row, and turns the goals from text into big numbers.
 */
#include "core/tables/world/WorldInfoConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/world/WorldBalance.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

TABLE(WorldInfoConfig);

const StageConfigItem& WorldInfoConfig::GetInfo(int stageId) const {
    return BalancedRow(items, &WorldBalanceRemoteConfigCollection::infos, stageId);
}

// The big number is not among the row's FIELDS, so it is filled here and has to be read after this
// call.
void WorldInfoConfig::Convert() {
    for (StageConfigItem& stage : items)
        stage.completeStageGoldRequiredBigInt = StringExtensions::ParseToBigInteger(stage.completeStageGoldRequired);
}

}  // namespace Runtime
