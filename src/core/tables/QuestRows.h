#pragma once
#include "core/resources/QuestConfigItem.h"

namespace Runtime {

/// Reads the required amounts of all levels of a table's quests.
void ConvertQuest(QuestConfigItem& quest);
void ConvertQuests(std::vector<QuestConfigItem>& quests);

}  // namespace Runtime
