#include "core/tables/features/DailyTasksConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(DailyTasksConfig);

void DailyTasksConfig::Convert() {
    for (DailyTasksConfigItem& item : items)
        for (DailyTasksQuestItem& quest : item.quests) ConvertQuest(quest.questConfigItem);
}

}  // namespace Runtime
