/*
 * Describes the daily tasks, with one set of rewards for the day and another for the week. The
 * table reads through its first row: both reward getters start from GetData, so on an empty table
 * they throw just as it does. Convert has to reach into the wrapper rows, because the quests are
 * not stored as a plain list.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct DailyTasksQuestItem {
    bool claimByAds = false;
    Runtime::QuestConfigItem questConfigItem;
    FIELDS(DailyTasksQuestItem, claimByAds, questConfigItem)
};

struct DailyRewardConfigItem {
    int32_t dailyRewardId = 0, dailyRequired = 0;
    ResourceData reward;
    FIELDS(DailyRewardConfigItem, dailyRewardId, dailyRequired, reward)
};

struct WeeklyRewardConfigItem {
    int32_t weeklyRewardId = 0, weeklyRequired = 0;
    ResourceData reward;
    FIELDS(WeeklyRewardConfigItem, weeklyRewardId, weeklyRequired, reward)
};

struct DailyTasksConfigItem {
    int32_t dailyDuration = 0, weeklyDuration = 0;  ///< seconds
    // With 86400 here a week begins one day earlier.
    int32_t weeklyOffset = 0;                       ///< by how many seconds weeks begin earlier
    std::vector<DailyTasksQuestItem> quests;
    std::vector<DailyRewardConfigItem> dailyRewards;
    std::vector<WeeklyRewardConfigItem> weeklyRewards;

    std::vector<QuestConfigItem> Quests() const;
    FIELDS(DailyTasksConfigItem, dailyDuration, weeklyDuration, weeklyOffset, quests, dailyRewards, weeklyRewards)
};

struct DailyTasksConfig : engine::Table, IShouldConvertConfig {
    std::vector<DailyTasksConfigItem> items;

    const DailyTasksConfigItem& GetData() const { return items.at(0); }
    // The id goes to RowAt without naming dailyRewardId, so keep ids and row order in step when
    // editing the rows.
    const DailyRewardConfigItem& GetDailyReward(int rewardId) const { return RowAt(GetData().dailyRewards, rewardId); }
    const WeeklyRewardConfigItem& GetWeeklyReward(int rewardId) const {
        return RowAt(GetData().weeklyRewards, rewardId);
    }
    void Convert() override;
    FIELDS(DailyTasksConfig, items)
};

}  // namespace Runtime
