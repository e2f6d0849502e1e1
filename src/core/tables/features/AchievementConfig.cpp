/*
 * Sets up the achievement table and converts its quests one by one, as each sits inside a wrapper
 * row.
 */
#include "core/tables/features/AchievementConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(AchievementConfig);

void AchievementConfig::Convert() {
    for (AchievementConfigItem& item : items)
        for (LifettimeAchievementQuestConfigItem& quest : item.quests) ConvertQuest(quest.questConfigItem);
}

}  // namespace Runtime
