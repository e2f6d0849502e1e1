/*
 * Describes the lifetime achievements: quests that can wait for another quest to be claimed, and
 * milestones with rewards of their own. Readers go through GetData to the first row, and Convert
 * changes the wrapped quests of every row in place.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct LifettimeAchievementQuestConfigItem {
    Runtime::QuestConfigItem questConfigItem;
    int32_t vipPoint = 0;
    int32_t claimedQuestRequired = 0;  ///< quest that must be claimed before this one shows
    FIELDS(LifettimeAchievementQuestConfigItem, questConfigItem, vipPoint, claimedQuestRequired)
};

struct AchievementMilestoneConfigItem {
    int32_t milestoneId = 0, milestoneRequired = 0;
    ResourceRows rewards;
    FIELDS(AchievementMilestoneConfigItem, milestoneId, milestoneRequired, rewards)
};

struct AchievementConfigItem {
    int32_t dataId = 0;
    std::vector<LifettimeAchievementQuestConfigItem> quests;
    std::vector<AchievementMilestoneConfigItem> milestones;
    FIELDS(AchievementConfigItem, dataId, quests, milestones)
};

struct AchievementConfig : engine::Table, IShouldConvertConfig {
    std::vector<AchievementConfigItem> items;

    // Only the first row is handed out; an empty table makes at() throw std::out_of_range.
    const AchievementConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(AchievementConfig, items)
};

}  // namespace Runtime
