/*
 * Sets up the daily tasks' table, converts its quests in place and lists them without their
 * wrappers.
 */
#include "core/tables/features/DailyTasksConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(DailyTasksConfig);

// Returns copies: changing them leaves the table alone, and a list taken before Convert stays
// unconverted.
std::vector<QuestConfigItem> DailyTasksConfigItem::Quests() const {
    std::vector<QuestConfigItem> all;
    for (const DailyTasksQuestItem& task : quests) all.push_back(task.questConfigItem);
    return all;
}

void DailyTasksConfig::Convert() {
    for (DailyTasksConfigItem& item : items)
        for (DailyTasksQuestItem& quest : item.quests) ConvertQuest(quest.questConfigItem);
}

}  // namespace Runtime
