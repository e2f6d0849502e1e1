/*
 * Holds the numbers of the run and, for each stage, the milestones with their rewards. GetConfig()
 * gives the first row as a whole, while GetData() first picks a row by world and then a stage
 * within it. The milestones are reached from the stage row that it returns.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct ReceiveStageRewardModeMilestoneConfigItem {
    int32_t milestoneId = 0, milestoneRequired = 0;
    ResourceRows rewards;
    FIELDS(ReceiveStageRewardModeMilestoneConfigItem, milestoneId, milestoneRequired, rewards)
};

struct ReceiveStageRewardModeStageConfigItem {
    int32_t stageId = 0;
    std::vector<ReceiveStageRewardModeMilestoneConfigItem> milestones;
    FIELDS(ReceiveStageRewardModeStageConfigItem, stageId, milestones)
};

/// The shooting run that pays the rewards of a finished stage.
struct ReceiveStageRewardModeConfigItem {
    int32_t dataId = 0;
    float baseDamage = 0, bombRate = 0, bombReduceHealth = 0;
    int32_t bombPointRequired = 0;
    float duration = 0, enemyBaseHealth = 0, enemyHealthFactor = 0;
    std::vector<ReceiveStageRewardModeStageConfigItem> stages;
    FIELDS(ReceiveStageRewardModeConfigItem, dataId, baseDamage, bombRate, bombReduceHealth, bombPointRequired,
           duration, enemyBaseHealth, enemyHealthFactor, stages)
};

struct ReceiveStageRewardModeConfig : engine::Table {
    std::vector<ReceiveStageRewardModeConfigItem> items;  ///< for world 1, then for all later ones

    const ReceiveStageRewardModeConfigItem& GetConfig() const { return items.at(0); }
    // Stage ids are searched within the chosen row only, so the same stageId can have different
    // milestones in world 1 and later.
    const ReceiveStageRewardModeStageConfigItem& GetData(int stageId, int worldId) const {
        // World 1 or lower takes index 0, and any higher world index 1: worlds 2 and 9 share a
        // row. With only one row in the table, world 2 makes at(1) throw std::out_of_range.
        return FirstRow(items.at(worldId <= 1 ? 0 : 1).stages, &ReceiveStageRewardModeStageConfigItem::stageId,
                        stageId);
    }
    FIELDS(ReceiveStageRewardModeConfig, items)
};

}  // namespace Runtime
