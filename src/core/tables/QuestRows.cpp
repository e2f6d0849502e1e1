#include "core/tables/QuestRows.h"

#include "core/util/StringExtensions.h"

namespace Runtime {

void ConvertQuests(std::vector<QuestConfigItem>& quests) {
    for (QuestConfigItem& quest : quests)
        for (QuestLevelConfigItem& level : quest.items)
            level.questRequireNumberBigInt = StringExtensions::ParseToBigInteger(level.questRequireNumber);
}

}  // namespace Runtime
