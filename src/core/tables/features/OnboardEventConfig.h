#pragma once
#include "core/tables/Rows.h"
#include "core/types/Events.h"

namespace Runtime {

struct OnboardEventSeasonConfigItem {
    int32_t eventId = 0;  ///< added to the id of the season
    int32_t eventVisualId = 0, eventDataId = 0;
    float durationInDays = 0;
    FIELDS(OnboardEventSeasonConfigItem, eventId, eventVisualId, eventDataId, durationInDays)
};

struct OnboardEventTypeConfigItem {
    EventId eventType{};
    int32_t checkWorldId = 0, checkStageId = 0;
    std::vector<OnboardEventSeasonConfigItem> seasons;
    FIELDS(OnboardEventTypeConfigItem, eventType, checkWorldId, checkStageId, seasons)
};

/// The events of a player's first days, which start when a stage is reached.
struct OnboardEventConfigItem {
    int32_t dataId = 0;
    std::vector<OnboardEventTypeConfigItem> eventTypes;
    FIELDS(OnboardEventConfigItem, dataId, eventTypes)
};

struct OnboardEventConfig : engine::Table {
    std::vector<OnboardEventConfigItem> items;

    const OnboardEventConfigItem& GetData() const { return items.at(0); }
    FIELDS(OnboardEventConfig, items)
};

}  // namespace Runtime
