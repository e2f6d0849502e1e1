#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct MasterRewardsBattleRankConfigItem {
    int32_t mileStoneId = 0, requiredMasterPoint = 0;
    ResourceData reward;
    FIELDS(MasterRewardsBattleRankConfigItem, mileStoneId, requiredMasterPoint, reward)
};

/// The quests of the arena and what their master points earn.
struct MasterBattleRankConfig {
    int32_t id = 0;
    int32_t duration = 0;  ///< seconds until the points start anew
    std::vector<QuestConfigItem> quests;
    std::vector<MasterRewardsBattleRankConfigItem> items;

    /// Counted from 1.
    const MasterRewardsBattleRankConfigItem& GetData(int mileStone) const { return RowAt(items, mileStone); }
    FIELDS(MasterBattleRankConfig, id, duration, quests, items)
};

struct MasterRewardsBattleRankConfig : engine::Table, IShouldConvertConfig {
    std::vector<MasterBattleRankConfig> items;

    const MasterBattleRankConfig& Data() const { return items.at(0); }
    void Convert() override;
    FIELDS(MasterRewardsBattleRankConfig, items)
};

}  // namespace Runtime
