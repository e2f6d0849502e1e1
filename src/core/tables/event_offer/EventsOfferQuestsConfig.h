#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// Quests that come one after the other.
struct EventsOfferQuestsColumnConfigItem {
    int32_t column = 0;
    std::vector<QuestConfigItem> quests;
    FIELDS(EventsOfferQuestsColumnConfigItem, column, quests)
};

struct EventsOfferQuestsConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferQuestsColumnConfigItem> columns;
    FIELDS(EventsOfferQuestsConfigItem, dataId, columns)
};

/// The quests of the event world, one table for each data set.
struct EventsOfferQuestsConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferQuestsConfigItem> items;

    const EventsOfferQuestsConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(EventsOfferQuestsConfig, items)
};

}  // namespace Runtime
