/*
 * Finds the quests of a stage, with the remote balance able to swap in another stage's row, and
 * prepares the quests of all rows for use.
 */
#include "core/tables/world/WorldStageQuestConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"
#include "core/tables/world/WorldBalance.h"

namespace Runtime {

TABLE(WorldStageQuestConfig);

const WorldStageQuestConfigItem& WorldStageQuestConfig::GetData(int stageId) const {
    return BalancedRow(items, &WorldBalanceRemoteConfigCollection::quests, stageId);
}

// Converts every stage, since a balanced lookup may answer any row of the table.
void WorldStageQuestConfig::Convert() {
    for (WorldStageQuestConfigItem& stage : items) ConvertQuests(stage.quests);
}

}  // namespace Runtime
