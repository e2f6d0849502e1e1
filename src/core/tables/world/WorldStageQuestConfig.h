#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct WorldStageQuestConfigItem {
    int32_t worldId = 0, stageId = 0;
    std::vector<QuestConfigItem> quests;
    FIELDS(WorldStageQuestConfigItem, worldId, stageId, quests)
};

/// The quests of a world's own stages, one table for each world.
struct WorldStageQuestConfig : engine::Table, IShouldConvertConfig {
    std::vector<WorldStageQuestConfigItem> items;

    const WorldStageQuestConfigItem& GetData(int stageId) const;
    void Convert() override;
    FIELDS(WorldStageQuestConfig, items)
};

}  // namespace Runtime
