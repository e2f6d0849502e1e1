#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct ConversationTutConfigTalkItem {
    bool isFirstCharacterTurn = false;
    std::string localizeKey;
    FIELDS(ConversationTutConfigTalkItem, isFirstCharacterTurn, localizeKey)
};

/// The talk of two characters that greets the player on a stage.
struct ConversationTutConfigItem {
    int32_t worldId = 0, stageId = 0;
    int32_t firstCharacterId = 0;
    int32_t numberCharacterJoin = 0;
    int32_t secondCharacterId = 0;
    std::vector<ConversationTutConfigTalkItem> talkItems;
    FIELDS(ConversationTutConfigItem, worldId, stageId, firstCharacterId, numberCharacterJoin, secondCharacterId,
           talkItems)
};

struct ConversationTutConfig : engine::Table {
    std::vector<ConversationTutConfigItem> items;

    /// None when the stage has no talk.
    const ConversationTutConfigItem* TryGetConversationTut(int worldId, int stageId) const;
    FIELDS(ConversationTutConfig, items)
};

}  // namespace Runtime
