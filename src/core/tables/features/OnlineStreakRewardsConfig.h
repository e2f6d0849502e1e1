#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct OnlineStreakDayRewardsConfigItem {
    int32_t dayStreakRequired = 0;
    ResourceRows rewards;
    FIELDS(OnlineStreakDayRewardsConfigItem, dayStreakRequired, rewards)
};

struct OnlineStreakRewardsConfigItem {
    int32_t streakInterval = 0;  ///< seconds
    std::vector<OnlineStreakDayRewardsConfigItem> days;

    /// The place in the list, counted from 1.
    const OnlineStreakDayRewardsConfigItem& GetData(int dayStreak) const { return RowAt(days, dayStreak); }
    FIELDS(OnlineStreakRewardsConfigItem, streakInterval, days)
};

struct OnlineStreakRewardsConfig : engine::Table {
    std::vector<OnlineStreakRewardsConfigItem> items;

    const OnlineStreakRewardsConfigItem& GetData() const { return items.at(0); }
    FIELDS(OnlineStreakRewardsConfig, items)
};

}  // namespace Runtime
