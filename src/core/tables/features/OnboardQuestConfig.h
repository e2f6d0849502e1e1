#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct OnboardQuestMilestoneConfigItem {
    int32_t questMilestoneId = 0, questMilestoneRequired = 0;
    ResourceData questMilestoneReward;
    FIELDS(OnboardQuestMilestoneConfigItem, questMilestoneId, questMilestoneRequired, questMilestoneReward)
};

struct OnboardQuestByDays {
    int32_t questDayId = 0;
    std::vector<QuestConfigItem> questConfigItem;
    FIELDS(OnboardQuestByDays, questDayId, questConfigItem)
};

/// The programme of a player's first days.
struct OnboardQuestConfigItem {
    int32_t dataId = 0;
    int32_t dayDuration = 0, duration = 0;  ///< seconds
    std::vector<OnboardQuestMilestoneConfigItem> milestones;
    std::vector<OnboardQuestByDays> questByDays;

    const OnboardQuestByDays& GetQuestsByDay(int dayId) const {
        return FirstRow(questByDays, &OnboardQuestByDays::questDayId, dayId);
    }
    FIELDS(OnboardQuestConfigItem, dataId, dayDuration, duration, milestones, questByDays)
};

struct OnboardQuestConfig : engine::Table, IShouldConvertConfig {
    std::vector<OnboardQuestConfigItem> items;

    const OnboardQuestConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(OnboardQuestConfig, items)
};

}  // namespace Runtime
