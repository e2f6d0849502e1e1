/*
 * Describes the lifetime passes, each with its milestones and the two products that go with its
 * paid tracks. A milestone holds one reward for each of the three tracks.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"
#include "core/types/Products.h"

namespace Runtime {

struct BattlePassMilestoneConfigItem {
    int32_t milestoneId = 0, required = 0;
    ResourceData freeReward, premiumReward, eliteReward;
    FIELDS(BattlePassMilestoneConfigItem, milestoneId, required, freeReward, premiumReward, eliteReward)
};

struct BattlePassConfigItem {
    int32_t dataId = 0;
    BattlePassType type{};
    IAPProductId premiumIapProductId{}, eliteIapProductId{};
    std::vector<BattlePassMilestoneConfigItem> milestones;
    FIELDS(BattlePassConfigItem, dataId, type, premiumIapProductId, eliteIapProductId, milestones)
};

/// The lifetime passes.
struct BattlePassConfig : engine::Table {
    std::vector<BattlePassConfigItem> items;

    // Searches by type and not by dataId, so a second row of the same type would stay hidden
    // behind the first.
    const BattlePassConfigItem& GetData(BattlePassType type) const {
        return FirstRow(items, &BattlePassConfigItem::type, type);
    }
    FIELDS(BattlePassConfig, items)
};

}  // namespace Runtime
