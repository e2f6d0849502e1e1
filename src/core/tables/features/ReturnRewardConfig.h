#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct ReturnRewardReturnPack {
    IAPProductId returnPackId{};
    int32_t returnPackLimit = 0;
    FIELDS(ReturnRewardReturnPack, returnPackId, returnPackLimit)
};

struct ReturnRewardReturnLoginResources {
    int32_t returnLoginDayId = 0;
    ResourceRows reward;
    FIELDS(ReturnRewardReturnLoginResources, returnLoginDayId, reward)
};

struct ReturnRewardQuestMilestones {
    int32_t questMilestoneId = 0, questMilestoneRequired = 0;
    ResourceData reward;
    FIELDS(ReturnRewardQuestMilestones, questMilestoneId, questMilestoneRequired, reward)
};

struct ReturnRewardQuestByDays {
    int32_t questDayId = 0;
    std::vector<QuestConfigItem> questConfigItem;
    FIELDS(ReturnRewardQuestByDays, questDayId, questConfigItem)
};

/// The welcome for players who were away; all times in seconds.
struct ReturnRewardConfigItem {
    int32_t returnAfterTime = 0, delayAfterTrigger = 0, dayDuration = 0, duration = 0;
    ResourceRows dailyFreeRewards;
    std::vector<ReturnRewardReturnPack> returnPacks;
    std::vector<ReturnRewardReturnLoginResources> returnLoginResources;
    std::vector<ReturnRewardQuestMilestones> questMilestones;
    std::vector<ReturnRewardQuestByDays> questByDays;

    const ReturnRewardReturnLoginResources& GetReturnDaysReward(int dayStreak) const {
        return RowAt(returnLoginResources, dayStreak);
    }
    const ReturnRewardQuestByDays& GetQuestConfigByDay(int dayId) const { return RowAt(questByDays, dayId); }
    FIELDS(ReturnRewardConfigItem, returnAfterTime, delayAfterTrigger, dayDuration, duration, dailyFreeRewards,
           returnPacks, returnLoginResources, questMilestones, questByDays)
};

struct ReturnRewardConfig : engine::Table, IShouldConvertConfig {
    std::vector<ReturnRewardConfigItem> items;

    const ReturnRewardConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(ReturnRewardConfig, items)
};

}  // namespace Runtime
