/*
 * Passes the quests of each arena row through ConvertQuests when Convert runs; the milestones stay
 * as loaded.
 */
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(MasterRewardsBattleRankConfig);

void MasterRewardsBattleRankConfig::Convert() {
    for (MasterBattleRankConfig& item : items) ConvertQuests(item.quests);
}

}  // namespace Runtime
