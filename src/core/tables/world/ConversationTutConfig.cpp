/*
 * Puts the table through the TABLE macro and searches it for the talk of one stage.
 */
#include "core/tables/world/ConversationTutConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ConversationTutConfig);

// World and stage must both match; the pointer leads into items, so it is invalid once that vector
// changes.
const ConversationTutConfigItem* ConversationTutConfig::TryGetConversationTut(int worldId, int stageId) const {
    for (const ConversationTutConfigItem& talk : items)
        if (talk.worldId == worldId && talk.stageId == stageId) return &talk;
    return nullptr;
}

}  // namespace Runtime
