/*
 * Sets up the daily battle pass's table and converts the quests of its rows in place.
 */
#include "core/tables/features/LoopBattlePassConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(LoopBattlePassConfig);

void LoopBattlePassConfig::Convert() {
    for (LoopBattlePassConfigItem& item : items) ConvertQuests(item.quests);
}

}  // namespace Runtime
