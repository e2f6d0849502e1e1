#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"

namespace Runtime {

struct RewardEventWorldQuestConfigItem {
    QuestConfigItem data;
    EventBadge badgeMileStone{};
    FIELDS(RewardEventWorldQuestConfigItem, data, badgeMileStone)
};

struct RewardEventWorldConfigItem {
    EventId eventId{};
    Runtime::EventMode eventMode{};
    std::vector<RewardEventWorldQuestConfigItem> items;
    FIELDS(RewardEventWorldConfigItem, eventId, eventMode, items)
};

/// The quests of a world event, one table for each event with a row for each difficulty.
struct RewardEventWorldConfig : engine::Table, IShouldConvertConfig {
    std::vector<RewardEventWorldConfigItem> items;

    const std::vector<RewardEventWorldQuestConfigItem>& GetData(EventMode mode) const {
        return items.at(mode == EventMode::None ? 0 : size_t(mode) - 1).items;
    }
    void Convert() override;
    FIELDS(RewardEventWorldConfig, items)
};

}  // namespace Runtime
