/*
 * Leads from an event, a place and a mode to rewards. GetData finds the event, the caller the
 * range around the place, and GetMode the rewards.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"

namespace Runtime {

struct RankRewardModeConfigItem {
    Runtime::EventMode eventMode{};
    ResourceRows rewards;
    FIELDS(RankRewardModeConfigItem, eventMode, rewards)
};

/// The places from `maxRank`, the best one, to `minRank`.
struct RankRewardRangeConfigItem {
    // The best place has the smallest number, so maxRank is the lower bound: for places 4 to 10
    // maxRank is 4 and minRank 10, and place 7 fits as 4 <= 7 <= 10.
    int32_t id = 0, minRank = 0, maxRank = 0;
    std::vector<RankRewardModeConfigItem> modes;

    const RankRewardModeConfigItem& GetMode(EventMode eventMode) const {
        return FirstRow(modes, &RankRewardModeConfigItem::eventMode, eventMode);
    }
    FIELDS(RankRewardRangeConfigItem, id, minRank, maxRank, modes)
};

struct RankRewardConfigItem {
    EventId eventId{};
    std::vector<RankRewardRangeConfigItem> ranges;
    FIELDS(RankRewardConfigItem, eventId, ranges)
};

/// What the places of a race receive.
struct RankRewardConfig : engine::Table {
    std::vector<RankRewardConfigItem> items;

    const RankRewardConfigItem& GetData(EventId eventId) const {
        return FirstRow(items, &RankRewardConfigItem::eventId, eventId);
    }
    FIELDS(RankRewardConfig, items)
};

}  // namespace Runtime
