#pragma once
#include <string>
#include <vector>

#include "core/resources/ResourceData.h"
#include "core/types/Quests.h"

namespace Runtime {

struct QuestIdExtenstions {
    static int GetQuestSavedId(int questId, int level) { return questId * 100 + level; }
    static int GetQuestIdentityId(QuestType type, int targetId) { return int(type) * 100 + targetId; }
};

/// One level of a quest in a design table.
struct QuestLevelConfigItem {
    int32_t questLevel = 0;
    std::string questRequireNumber;  ///< as text, since it may exceed 64 bits
    ResourceRows rewards;
    engine::BigInt questRequireNumberBigInt;  ///< filled when the table is converted
    FIELDS(QuestLevelConfigItem, questLevel, questRequireNumber, rewards)
};

struct QuestConfigItem {
    int32_t questId = 0;
    QuestType questType{};
    int32_t questTargetId = 0;  ///< a stall, a money, a level; 0 when any
    std::string questCustomDescriptionKey;
    int32_t questMaxClaimed = 0;
    std::vector<QuestLevelConfigItem> items;

    const QuestLevelConfigItem& DefaultLevel() const { return items.at(0); }
    int GetSavedId(int level) const { return QuestIdExtenstions::GetQuestSavedId(questId, level); }
    int GetIdentityId() const { return QuestIdExtenstions::GetQuestIdentityId(questType, questTargetId); }
    FIELDS(QuestConfigItem, questId, questType, questTargetId, questCustomDescriptionKey, questMaxClaimed, items)
};

}  // namespace Runtime
