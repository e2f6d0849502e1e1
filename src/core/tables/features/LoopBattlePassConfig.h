#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct LoopBattlePassMilestoneConfigItem {
    int32_t mileStoneId = 0, required = 0;
    ResourceRows rewards;  ///< of the free, the pro and the elite track
    FIELDS(LoopBattlePassMilestoneConfigItem, mileStoneId, required, rewards)
};

struct LoopBattlePassConfigItem {
    int32_t freeKey = 0;                                        ///< coins for an advertisement
    int32_t gemCost = 0, gemKey = 0;                            ///< price and number of coins for gems
    int32_t intervalTimeReset = 0, intervalTimeQuestReset = 0;  ///< seconds
    std::vector<LoopBattlePassMilestoneConfigItem> milestones;
    std::vector<QuestConfigItem> quests;
    FIELDS(LoopBattlePassConfigItem, freeKey, gemCost, gemKey, intervalTimeReset, intervalTimeQuestReset, milestones,
           quests)
};

/// The daily battle pass.
struct LoopBattlePassConfig : engine::Table, IShouldConvertConfig {
    std::vector<LoopBattlePassConfigItem> items;

    const LoopBattlePassConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(LoopBattlePassConfig, items)
};

}  // namespace Runtime
