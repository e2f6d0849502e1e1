/*
 * Converts the quests of a world event one by one, because each sits in a row together with its
 * badge.
 */
#include "core/tables/events/RewardEventWorldConfig.h"

#include "core/config/TableTypes.h"
#include "core/tables/QuestRows.h"

namespace Runtime {

TABLE(RewardEventWorldConfig);

void RewardEventWorldConfig::Convert() {
    for (RewardEventWorldConfigItem& item : items)
        for (RewardEventWorldQuestConfigItem& quest : item.items) ConvertQuest(quest.data);
}

}  // namespace Runtime
